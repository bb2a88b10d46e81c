export { generateHMACSha256 } from './generateHMACSha256';
export { intercom, openJoinArticle, SdkIntercom } from './intercom';
export { intercomSaga, pushNotificationSagas } from './workflows';
