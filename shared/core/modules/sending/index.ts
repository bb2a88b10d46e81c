export * from './actions';
export * as actions from './actions';
export { editMessageTextSaga } from './editMessageText';
export { returnUnsent } from './returnUnsent';
export { getUsernameFromUserId, useMentionAwareTextState } from './useMentionAwareTextState';
export { deleteOptimisticMessageSaga, sendMessageSagas } from './workflows';
