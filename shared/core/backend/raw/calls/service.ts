export type ServiceCalls = {
  'versioncheck-getLimitVersion': {
    payload: { platform: string; version: string };
    /** The lowest versions that are still served. */
    answer: { versionLimitAndroid?: string; versionLimitIos?: string };
  };
};
