export * from './actions';
export { fetchAnsweredMessages } from './fetchAnsweredMessages';
export { isNetworkFree } from './fetchingAhead';
export * as MessageDataSelectors from './selectors';
export { messageDataReducer } from './state';
export type * from './types';
export { messageDataSagas } from './workflows';
