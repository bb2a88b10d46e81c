export * from './selectors';
export { UserContactInfosSlice } from './state';
export type * from './types';
export { userContactInfoSaga } from './workflows';
