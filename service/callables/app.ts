import { z } from 'zod';
import { callable } from './callable';

/** The oldest versions that still work with this back end; the app asks its user to update an older one. */
export type VersionLimits = { android?: string; ios?: string };

export const createAppCallables = ({ android, ios }: VersionLimits) => ({
  wakeUp: callable({ payload: z.object({}), isOpenToAnyone: true, run() {} }),

  'versioncheck-getLimitVersion': callable({
    payload: z.object({ platform: z.string(), version: z.string() }),
    isOpenToAnyone: true,
    run: () => ({ versionLimitAndroid: android, versionLimitIos: ios }),
  }),
});
