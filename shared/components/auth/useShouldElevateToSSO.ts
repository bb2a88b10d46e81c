import { useSelector } from 'react-redux';
import { useAuth } from 'shared/core/modules/actor';
import { selectHasRecentlySkippedSSO } from 'shared/core/modules/memory';
import { useSSOProvider } from './authenticationFlow';

/** Whether people have to secure their account before they go on: their company has a single sign-on that they didn't use. */
export function useShouldElevateToSSO(): boolean {
  const auth = useAuth();
  const { isSuccess, data } = useSSOProvider(auth?.email ?? '');
  const hasRecentlySkipped = useSelector(selectHasRecentlySkippedSSO);
  if (!auth?.email || !isSuccess || !data.provider) return false;
  const { id, skippable } = data.provider;
  return auth.providerId !== id && !(skippable && hasRecentlySkipped);
}
