export * from './actions';
export { MAX_ROOM_CARDS_PER_PAGE } from './queries';
export * from './selectors';
export { roomCardReducers } from './state';
export type * from './types';
export * as RoomCardUtils from './utils';
export { roomCardSaga } from './workflows';
