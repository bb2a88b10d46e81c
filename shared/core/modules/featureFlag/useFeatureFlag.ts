import { useSelector } from 'react-redux';
import { selectFeatureFlag } from './selectors';
import type { FeatureFlags } from './types';

/** What the service last sent of the flag, or the app's own value before it ever did. */
export const useFeatureFlag = <Flag extends keyof FeatureFlags>(flag: Flag): FeatureFlags[Flag] =>
  useSelector(selectFeatureFlag(flag));
