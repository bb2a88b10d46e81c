import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { type OfflineMessageSlice, selectHasUnstoredMessages } from 'shared/core/modules/offlineMessage';
import { taskManagerUtils } from 'shared/core/offline/taskManagers';
import { holdPage } from 'shared/uiKit/phone/holdPage';

/** Whether something that waits for the network would be lost with the app, since the device has no room for it. */
export const selectHasUnstoredWork = (state: OfflineMessageSlice): boolean =>
  selectHasUnstoredMessages(state) ||
  taskManagerUtils.getCreatedTaskManagers().some(({ taskStore }) => taskStore.hasUnwrittenTasks());

/** Asks whoever is about to lose such work to stay. */
export function useHoldUnstoredWork(): void {
  const store = useStore<OfflineMessageSlice>();
  useEffect(() => holdPage(() => selectHasUnstoredWork(store.getState())), [store]);
}
