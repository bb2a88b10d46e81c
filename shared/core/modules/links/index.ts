export { deepLinkSagas, dynamicLinkSagas, handleDeepLink } from './workflows';
