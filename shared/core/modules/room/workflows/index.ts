/*
 * Connects the room actions to the sagas that carry them out. Three subscription sagas are spawned
 * and run on their own, while every other line starts a watcher that runs a handler for each
 * matching action. Actions dispatched before these watchers are started are missed.
 */
import { spawn, takeEvery } from 'typed-redux-saga';
import { removeMessage, superadminDeleteMessage } from '../../message/workflows/removal';
import { uploadFilesSaga } from '../../upload/uploadFiles';
import {
  changeRoomUsersRequest,
  connectRoomToExternal,
  disconnectRoomToExternal,
  importRooms as importRoomsAction,
  markRoomRead,
  markRoomUnread,
  RoomActions,
  removeMessageRequest,
  superadminDeleteMessageRequest,
  updateRoomRecord,
  updateRoomVisibility,
  uploadFilesRequest,
} from '../actions';
import { changeRoomUsers, importRooms } from './members';
import { changeArchivedSaga, changeNotificationFilter, markRoomReadSaga, markRoomUnreadSaga } from './ownView';
import { pinRoomSaga, unpinRoomSaga } from './pins';
import { addCreatedRoomLocationSaga, changeRoomEmojiSaga, updateRoomSaga, updateRoomVisibilitySaga } from './settings';
import { connectRoomToExternalSaga, disconnectRoomToExternalSaga } from './sharepoint';
import { subscribeToPoolRoomsSaga, subscribeToRoomSaga, subscribeToRoomUsersSaga } from './subscriptions';

export function* roomSagas() {
  // Spawned tasks are detached: an error that ends one of them reaches neither the others nor the
  // watchers below.
  yield* spawn(subscribeToPoolRoomsSaga);
  yield* spawn(subscribeToRoomSaga);
  yield* spawn(subscribeToRoomUsersSaga);
  // Watchers are attached forks. An error that a handler lets through would end this saga and all
  // the watchers with it, so handlers have to catch their own.
  yield* takeEvery(uploadFilesRequest, uploadFilesSaga);
  // Handlers of the same action run side by side, and nothing here puts them in order. This one
  // waits for its turn by itself.
  yield* takeEvery(changeRoomUsersRequest, changeRoomUsers);
  yield* takeEvery(importRoomsAction, importRooms);
  yield* takeEvery(removeMessageRequest, removeMessage);
  yield* takeEvery(superadminDeleteMessageRequest, superadminDeleteMessage);
  yield* takeEvery(updateRoomVisibility, updateRoomVisibilitySaga);
  yield* takeEvery(updateRoomRecord, updateRoomSaga);
  // This handler and the next share one request key per room, as both change the same reading.
  yield* takeEvery(markRoomUnread, markRoomUnreadSaga);
  yield* takeEvery(markRoomRead, markRoomReadSaga);
  yield* takeEvery(RoomActions.addCreatedRoomLocation, addCreatedRoomLocationSaga);
  yield* takeEvery(connectRoomToExternal, connectRoomToExternalSaga);
  yield* takeEvery(disconnectRoomToExternal, disconnectRoomToExternalSaga);
  yield* takeEvery(RoomActions.changeNotificationFilter, changeNotificationFilter);
  yield* takeEvery(RoomActions.changeRoomEmoji, changeRoomEmojiSaga);
  yield* takeEvery(RoomActions.changeArchived, changeArchivedSaga);
  yield* takeEvery(RoomActions.pin, pinRoomSaga);
  yield* takeEvery(RoomActions.unpin, unpinRoomSaga);
}
