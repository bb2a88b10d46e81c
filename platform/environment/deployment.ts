import type { Environment } from './contract';

const withLoopbackAddress = (url: string) =>
  url.replace(/^(https?:\/\/)(?:\$\{LOCALHOST\}|localhost)(?=:|$)/, (_, protocol) => `${protocol}127.0.0.1`);

/**
 * The deployment that this build talks to. The bundler writes the settings into the code, and only finds them by their
 * full names. Without settings it is the local back end, which speaks the protocols of the hosted services itself.
 */
export function describeDeployment(backEnd: string): Environment {
  const isHosted = Boolean(process.env.EXPO_PUBLIC_FIREBASE_API_KEY);
  const name = process.env.EXPO_PUBLIC_DEPLOYMENT || (isHosted ? 'prod' : 'local');
  return {
    APP_ENGINE_API_BASE_URL: backEnd,
    IMAGE_PROXY: { URL: process.env.EXPO_PUBLIC_IMAGE_PROXY || `${backEnd}/images`, ENABLED: true },
    // The local back end writes its download addresses with the loopback address, by whatever name a device calls it.
    STORAGE_HOST: process.env.EXPO_PUBLIC_STORAGE_HOST || (isHosted ? '' : withLoopbackAddress(backEnd)),
    FIREBASE: {
      APP_CONFIG: {
        // The local back end knows no keys, but the client library refuses to start without one.
        apiKey: process.env.EXPO_PUBLIC_FIREBASE_API_KEY || 'local',
        projectId: process.env.EXPO_PUBLIC_FIREBASE_PROJECT_ID || 'zelfor',
        storageBucket: process.env.EXPO_PUBLIC_FIREBASE_STORAGE_BUCKET || 'zelfor',
        appId: process.env.EXPO_PUBLIC_FIREBASE_APP_ID || 'zelfor',
        authDomain: process.env.EXPO_PUBLIC_FIREBASE_AUTH_DOMAIN || '',
      },
      EMULATOR: { ENABLED: !isHosted, HOST_ENDPOINT: backEnd.replace(/^https?:\/\//, '') },
    },
    GOOGLE: {
      NATIVE_ONLY_GEOCODE_KEY: process.env.EXPO_PUBLIC_GEOCODE_KEY_PHONE || '',
      WEB_ONLY_GEOCODE_API_KEY: process.env.EXPO_PUBLIC_GEOCODE_KEY_BROWSER || '',
      ANALYTICS: { CONVERSION_WORKSPACE_CREATED: process.env.EXPO_PUBLIC_CONVERSION_WORKSPACE_CREATED || undefined },
    },
    LAUNCH_DARKLY: { NATIVE_KEY: process.env.EXPO_PUBLIC_FEATURE_FLAGS_KEY || '' },
    ONESIGNAL: { APP_ID: process.env.EXPO_PUBLIC_PUSH_APP_ID || '' },
    INTERCOM: {
      ID_VERIFICATION_KEY_ANDROID: process.env.EXPO_PUBLIC_SUPPORT_CHAT_KEY_ANDROID || '',
      ID_VERIFICATION_KEY_IOS: process.env.EXPO_PUBLIC_SUPPORT_CHAT_KEY_IOS || '',
      ARTICLES: {
        JOIN_A_WORKSPACE: process.env.EXPO_PUBLIC_ARTICLE_JOIN_A_WORKSPACE || 'join-a-workspace',
        LOCATE_SOMETHING: process.env.EXPO_PUBLIC_ARTICLE_LOCATE_SOMETHING || 'locate-something',
        PROMOTE_LIBRARY: process.env.EXPO_PUBLIC_ARTICLE_PROMOTE_LIBRARY || 'promote-library',
        PROMOTE_REPORTS: process.env.EXPO_PUBLIC_ARTICLE_PROMOTE_REPORTS || 'promote-reports',
      },
    },
    APPS_FLYER: {
      DEV_KEY: process.env.EXPO_PUBLIC_INSTALL_ATTRIBUTION_KEY || '',
      IOS_APP_ID: process.env.EXPO_PUBLIC_INSTALL_ATTRIBUTION_APP_ID || '',
    },
    DATADOG_ENABLED: process.env.EXPO_PUBLIC_MONITORING !== 'off',
    DEPLOYMENT_ENVIRONMENT: name,
    FILE_ALLOCATOR_REGISTRY_ENABLED: name !== 'prod',
  };
}
