import { identity } from 'platform/identity';
import { fileAllocator, ModernFileHelper } from 'shared/core/files';
import {
  ModularFolderActions,
  ModularFolderOfflineFeature,
  ModularFolderSelectors,
  OfflineModularFolderActions,
} from 'shared/core/modules/modularFolder';
import { selectCurrentPoolLocation } from 'shared/core/modules/pool';
import { selectSchemaLoaded } from 'shared/core/modules/schema';
import { selectAuthState, selectCurrentUserId, UserActions } from 'shared/core/modules/user';
import type { OfflineSlice } from 'shared/core/offline/offlineState';
import { runSagaAsPromise } from 'shared/core/runtime/runSagaAsPromise';
import { waitFor } from 'shared/core/runtime/sagaHelpers';
import { getStore } from 'shared/core/runtime/store';
import { injectSharedRedux, type RootState } from 'shared/core/start';
import { describeValue } from './describeValue';

/** The app as it starts on a phone, with the records of one room on screen. */

injectSharedRedux();
const { dispatch, getState } = getStore<RootState & OfflineSlice>();
const place = { roomId: 'site', schemaId: 'snags' };

/** Nobody sees a record, or could do anything to one, before the phone has the form that it fills in. */
export async function openRecords(): Promise<void> {
  await runSagaAsPromise(waitFor, selectCurrentPoolLocation);
  dispatch(ModularFolderActions.subscribeForRoom(place));
  await runSagaAsPromise(waitFor, selectSchemaLoaded(place.schemaId));
}
export async function signIn(customToken: string): Promise<void> {
  await identity.signInWithCustomToken(customToken);
  await openRecords();
}
/** Leaves the records and the app. */
export function signOut(): Promise<unknown> {
  dispatch(ModularFolderActions.unsubscribeForRoom(place));
  dispatch(UserActions.disconnectUserCommand());
  return runSagaAsPromise(waitFor, (state: RootState) => selectAuthState(state) === 'signedOut');
}
export const getUserId = () => selectCurrentUserId(getState());

const text = (value: string) => ({ columnType: 'shortText', value }) as const;

/** From then on the app may end without losing what was done. */
const untilStored = async () => void (await ModularFolderOfflineFeature.taskManager.getQueue());

export function create(titles: readonly string[]): Promise<void> {
  const properties = titles.map((title) => ({ title: text(title) }));
  dispatch(OfflineModularFolderActions.create({ ...place, properties }));
  return untilStored();
}

export function write(ids: readonly string[], columnKey: string, value: string): Promise<void> {
  const editions = ids.map((id) => ({ id, properties: [[columnKey, text(value)]] as const }));
  dispatch(OfflineModularFolderActions.edit({ editions }));
  return untilStored();
}

export function remove(id: string): Promise<void> {
  dispatch(OfflineModularFolderActions.delete({ id }));
  return untilStored();
}

/** As a finger draws it. */
export async function sign(id: string, columnKey: string): Promise<void> {
  const path = await fileAllocator.permanentFromData('png', new TextEncoder().encode('drawing'), { name: 'Test' });
  const file = ModernFileHelper.image('signature.png', path, { quality: 'standard' });
  dispatch(OfflineModularFolderActions.addSignature({ id, columnKey, file }));
  await untilStored();
}

/** Documents that say their names. Answers the ids that they have on this phone. */
export async function attach(id: string, columnKey: string, names: readonly string[]): Promise<readonly string[]> {
  const files = await Promise.all(
    names.map(async (name) => {
      const path = await fileAllocator.permanentFromData('txt', new TextEncoder().encode(name), { name: 'Test' });
      return ModernFileHelper.document(`${name}.txt`, path, { size: name.length });
    }),
  );
  const action = OfflineModularFolderActions.addAttachment({ id, roomId: place.roomId, columnKey, files });
  dispatch(action);
  await untilStored();
  return action.payload.allocatedIds;
}

export function detach(id: string, columnKey: string, attachmentId: string): Promise<void> {
  dispatch(OfflineModularFolderActions.deleteAttachment({ id, columnKey, attachmentId }));
  return untilStored();
}

export function duplicate(id: string): Promise<void> {
  dispatch(OfflineModularFolderActions.duplicate({ modularFolderId: id }));
  return untilStored();
}

/** What the list shows. Ids change when the back end gives its own; titles are unique. */
export const getRecords = () =>
  ModularFolderSelectors.selectOrderedModularFoldersWithRoomIdAndSchemaId(place)(getState()).folders.map(
    ({ id, properties, pendingOptimisticOperations = 0 }) => ({
      id,
      isPending: pendingOptimisticOperations > 0,
      values: Object.fromEntries(
        Object.entries(properties).map(([key, { value }]): [string, string] => [key, describeValue(value)]),
      ),
    }),
  );
