/** What a deployment sets. Values may hold the placeholder "${LOCALHOST}". */
export type Environment = {
  APP_ENGINE_API_BASE_URL: string;
  IMAGE_PROXY: { URL: string; ENABLED: boolean };
  STORAGE_HOST: string;
  FIREBASE: {
    APP_CONFIG: { apiKey: string; projectId: string; storageBucket: string; appId: string; authDomain: string };
    EMULATOR: { ENABLED: boolean; HOST_ENDPOINT: string };
  };
  GOOGLE: {
    NATIVE_ONLY_GEOCODE_KEY: string;
    WEB_ONLY_GEOCODE_API_KEY: string;
    /**
     * Undefined when unset or empty, where the keys beside it become empty strings.
     */
    ANALYTICS: { CONVERSION_WORKSPACE_CREATED?: string };
  };
  LAUNCH_DARKLY: { NATIVE_KEY: string };
  ONESIGNAL: { APP_ID: string };
  INTERCOM: {
    ID_VERIFICATION_KEY_ANDROID: string;
    ID_VERIFICATION_KEY_IOS: string;
    ARTICLES: { JOIN_A_WORKSPACE: string; LOCATE_SOMETHING: string; PROMOTE_LIBRARY: string; PROMOTE_REPORTS: string };
  };
  APPS_FLYER: { DEV_KEY: string; IOS_APP_ID: string };
  /**
   * On unless the setting is exactly "off", so a missing one leaves it on.
   */
  DATADOG_ENABLED: boolean;
  /**
   * Without a name of its own, "prod" when a Firebase key is set and "local" otherwise.
   */
  DEPLOYMENT_ENVIRONMENT: string;
  FILE_ALLOCATOR_REGISTRY_ENABLED: boolean;
};
