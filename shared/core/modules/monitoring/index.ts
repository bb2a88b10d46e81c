export { datadogSagas } from './workflows';
