export { generateHMACSha256 } from './generateHMACSha256';
export { intercom, SdkIntercom } from './intercom';
export { intercomSaga, pushNotificationSagas } from './workflows';
