export * from './actions';
export { fetchAnsweredMessages } from './fetchAnsweredMessages';
export * as MessageDataSelectors from './selectors';
export { messageDataReducer } from './state';
export type * from './types';
export { messageDataSagas } from './workflows';
