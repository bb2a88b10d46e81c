export * from './actions';
export * as actions from './actions';
export { editMessageTextSaga } from './editMessageText';
export { runSagaAsPromise } from './runSagaAsPromise';
export { returnUnsentWords } from './unsentWords';
export { getUsernameFromUserId, useMentionAwareTextState } from './useMentionAwareTextState';
export { deleteOptimisticMessageSaga, sendMessageSagas } from './workflows';
