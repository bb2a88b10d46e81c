import type { NoPayload } from './value';

export type ServiceCalls = {
  /** Has the back end ready for what comes next. */
  wakeUp: { payload: NoPayload; answer: undefined };
  'versioncheck-getLimitVersion': {
    payload: { platform: string; version: string };
    /** The lowest versions that are still served. */
    answer: { versionLimitAndroid?: string; versionLimitIos?: string };
  };
};
