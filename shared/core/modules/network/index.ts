export { networkSaga } from './workflows';
