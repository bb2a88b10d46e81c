import { useIsFocused } from '@react-navigation/native';
import { tabs } from 'platform/tabs';
import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { GuardHooks } from 'shared/core/modules/actor';
import { DRAFT_STORAGE_KEY, type DraftSlice, selectBegun } from 'shared/core/modules/draft';
import { type PoolSlice, selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectCurrentUserId, type UserSlice } from 'shared/core/modules/user';
import { navigationService } from 'shared/core/runtime/navigationService';
import { waitForRestored } from 'shared/core/runtime/persistence';
import { runSagaAsPromise } from 'shared/core/runtime/runSagaAsPromise';
import { type BegunRoom, getBegunRoomId } from './begunRoom';

/**
 * Whoever was making a room when the phone ended the app, or when they tapped a notification, goes on where they were. Who
 * comes by a link first sees what it leads to.
 */
export function useReturnToBegunRoom(): void {
  const store = useStore<DraftSlice & PoolSlice & UserSlice>();
  const userId = useSelector(selectCurrentUserId);
  const poolId = useSelector(selectCurrentPoolId);
  const isFocused = useIsFocused();
  const isAllowed = GuardHooks.use('Room.create');
  useEffect(() => {
    if (!isFocused || !isAllowed || userId === undefined || poolId === undefined) return;
    let isOver = false;
    const goOn = async () => {
      await runSagaAsPromise(waitForRestored, DRAFT_STORAGE_KEY);
      const id = getBegunRoomId(poolId);
      const begun = selectBegun<BegunRoom>(userId, id, store.getState());
      // Another tab may still show it.
      const isLeft = (begun?.roomId || begun?.name) && (await tabs.claim(id));
      // Photos that waited to be sent may have come first.
      if (isOver || navigationService.getCurrentScreenName() === 'MediaSender') return;
      if (isLeft) navigationService.navigate('CreateRoom', { isReturn: true });
    };
    goOn().catch((error) => console.error('Cannot go on with a new room', error));
    return () => {
      isOver = true;
    };
  }, [store, userId, poolId, isFocused, isAllowed]);
}
