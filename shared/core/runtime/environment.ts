import { device } from 'platform/device';
import { environment } from 'platform/environment';
import type { Environment } from 'platform/environment/contract';
import { withDevelopmentHost } from 'platform/environment/withDevelopmentHost';

export const getEnvironment = (): Environment => environment;

/** Whether the app is made for our own back end, which speaks the protocols of the hosted one. */
export const hasOwnBackEnd = (): boolean => environment.FIREBASE.EMULATOR.ENABLED;

export const getAppEngineApiBaseUrl = () => withDevelopmentHost(environment.APP_ENGINE_API_BASE_URL);

export const getImageProxyUrl = () => withDevelopmentHost(environment.IMAGE_PROXY.URL);

/** Where the local cloud emulators listen. */
export const getHostEndpoint = () => withDevelopmentHost(environment.FIREBASE.EMULATOR.HOST_ENDPOINT);

/** Encrypted if the app itself is: a browser reaches nothing else from there. */
export const getHostUrl = () => `${new URL(getAppEngineApiBaseUrl()).protocol}//${getHostEndpoint()}`;

/** Each key is only accepted from its own platform. */
export const getGoogleGeocodeApiKey = () =>
  device.isBrowser ? environment.GOOGLE.WEB_ONLY_GEOCODE_API_KEY : environment.GOOGLE.NATIVE_ONLY_GEOCODE_KEY;
