/*
 * Joins the record operations to the store: it makes their actions and selectors, tells the bundle
 * where the records lie in the state, and supplies the lookups that operations use when they are
 * dispatched. Loading the module also registers the handler for skipped tasks, ahead of the bundle
 * that is built from the same feature.
 */
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { selectMessageInRoom } from '../messageData/selectors';
import type { MessageDataSlice } from '../messageData/types';
import { selectSchema } from '../schema/selectors';
import type { SchemaSlice } from '../schema/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { ModularFolderOfflineFeature } from './offlineFeature';
import { returnRefusedWork } from './returnRefusedWork';
import type { ModularFolderSlice } from './types';

/** What the operations look up when they are dispatched. */
type LookedUp = SchemaSlice & UserSlice & MessageDataSlice;

// Before the store forgets the task, and with it what somebody has written.
ModularFolderOfflineFeature.taskManager.onTaskSkipped.register(returnRefusedWork);

export const {
  Actions: OfflineModularFolderActions,
  Selectors: OfflineModularFolderSelectors,
  StateActions: OfflineModularFolderStateActions,
} = offlineReduxBundle.create(
  ModularFolderOfflineFeature,
  { selectRawAggregate: ({ modularFolders }: ModularFolderSlice) => modularFolders.modularFolders },
  (getState, selectModularFolder) => {
    // The cast widens the type alone. Nothing here checks that the user, schema and message slices
    // are in the store, so they have to be injected before an operation looks into them.
    const getWholeState = () => getState() as ReturnType<typeof getState> & LookedUp;
    return {
      getCurrentUserId: () => selectCurrentUserId(getWholeState()) ?? '',
      getSchema: (schemaId: string) => selectSchema(schemaId)(getWholeState()),
      getModularFolder: (id: string) => selectModularFolder(id)(getState()),
      getMessage: (roomId: string, messageId: string) => selectMessageInRoom(roomId, messageId)(getWholeState()),
    };
  },
);
