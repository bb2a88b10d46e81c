/*
 * Wraps the shared store in plain functions, which a test calls from outside as `phone.app`. The
 * functions that change something only dispatch and return at once, so their failures show up
 * through `onError` and not as exceptions. The getters read the state at the moment of the call. A
 * new user comes in by `signIn`, while after a restart `openRoom` is enough.
 */
import { identity } from 'platform/identity';
import { ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import { selectAlert } from 'shared/core/modules/alert';
import { DirectoryActions, DirectorySelectors } from 'shared/core/modules/directory';
import {
  changeRoomUsersRequest,
  selectRoom,
  selectRoomMemberIds,
  selectRoomTitle,
  subscribeToRoom,
  unsubscribeFromRoom,
  updateRoomRecord,
} from 'shared/core/modules/room';
import { selectAuthState, UserActions } from 'shared/core/modules/user';
import { waitForRestored } from 'shared/core/runtime/persistence';
import { runSagaAsPromise } from 'shared/core/runtime/runSagaAsPromise';
import { waitFor } from 'shared/core/runtime/sagaHelpers';
import { getStore } from 'shared/core/runtime/store';
import { injectSharedRedux, type RootState } from 'shared/core/start';

/** The app as it starts on a phone, with what belongs to one room on screen: its name, its members and its folders. */

injectSharedRedux();
const { dispatch, getState, subscribe } = getStore<RootState>();
const place = { roomId: 'site' };

export async function openRoom(): Promise<void> {
  // The stored state comes back first, so that the subscriptions don't start on a state that is
  // still about to be replaced.
  await runSagaAsPromise(waitForRestored, 'sharedMemory');
  dispatch(subscribeToRoom(place));
  dispatch(DirectoryActions.subscribe(place));
  // Only the room itself is awaited. The folders may still be missing when this is done.
  await runSagaAsPromise(waitFor, selectRoom(place.roomId));
}
export async function signIn(customToken: string): Promise<void> {
  await identity.signInWithCustomToken(customToken);
  await openRoom();
}
/** Leaves the room and the app. */
export function signOut(): Promise<unknown> {
  dispatch(unsubscribeFromRoom(place));
  dispatch(DirectoryActions.unsubscribe(place));
  dispatch(UserActions.disconnectUserCommand());
  // The caller can wait for this before somebody else signs in, so that two sessions don't
  // overlap.
  return runSagaAsPromise(waitFor, (state: RootState) => selectAuthState(state) === 'signedOut');
}
/** Calls back whenever the user is told that something failed. */
export function onError(tell: () => void): void {
  // An alert that is already there isn't reported. The store calls back after changes of any kind,
  // so the alert is compared with the former one: it is told once, however much else changes while
  // it stays.
  let alert = selectAlert(getState());
  subscribe(() => {
    const former = alert;
    alert = selectAlert(getState());
    if (alert !== former && alert.type === 'error') tell();
  });
}

export const rename = (value: string) =>
  void dispatch(updateRoomRecord({ ...place, update: { title: { columnType: 'shortText', value } } }));
export const addMember = (userId: string) =>
  void dispatch(changeRoomUsersRequest({ ...place, addedUserIds: [userId] }));
export const removeMember = (userId: string) =>
  void dispatch(changeRoomUsersRequest({ ...place, removedUserIds: [userId] }));

/**
 * Leaving out the parent, or passing undefined, means the top. The name also serves as `loaderId`,
 * so names should differ between folders that are added at the same time.
 */
export const addFolder = (name: string, parentId = ROOT_DIRECTORY_ID) =>
  void dispatch(DirectoryActions.add({ ...place, name, parentId, loaderId: name }));
export const renameFolder = (directoryId: string, newDirectoryName: string) =>
  void dispatch(DirectoryActions.rename({ ...place, directoryId, newDirectoryName }));
/**
 * Without `afterId` no sibling is named, and the place within the parent is left to the action.
 */
export const moveFolder = (directoryId: string, newParentDirectoryId = ROOT_DIRECTORY_ID, afterId?: string) =>
  void dispatch(
    DirectoryActions.move({ ...place, directoryId, newParentDirectoryId, afterSiblingDirectoryId: afterId }),
  );
export const removeFolder = (directoryId: string) => void dispatch(DirectoryActions.remove({ ...place, directoryId }));

/** In no order that matters: each knows its place. */
export const getFolders = () =>
  DirectorySelectors.selectRoomDirectories(place.roomId)(getState()).map(
    ({ id, name, parentId, index, optimistic }) => ({ id, name, parentId, index, isSaved: !optimistic }),
  );
export const getTitle = () => selectRoomTitle(place.roomId)(getState());
export const getMemberIds = () => selectRoomMemberIds(place.roomId)(getState());
