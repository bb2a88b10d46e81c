import type { ServiceCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { serve } from './serve';

/** The oldest versions that still work with this back end; the app asks its user to update an older one. */
export type VersionLimits = { android?: string; ios?: string };

export const createAppCallables = ({ android, ios }: VersionLimits) =>
  serve<keyof ServiceCalls>({
    wakeUp: { payload: z.object({}), isOpenToAnyone: true, run() {} },

    'versioncheck-getLimitVersion': {
      payload: z.object({ platform: z.string(), version: z.string() }),
      isOpenToAnyone: true,
      run: () => ({ versionLimitAndroid: android, versionLimitIos: ios }),
    },
  });
