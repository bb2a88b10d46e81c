import { useDispatch, useSelector } from 'react-redux';
import { GuardHooks } from 'shared/core/modules/actor';
import { selectRoomFilterLabelIds } from 'shared/core/modules/filter';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectMayShowHomeEmptyState, UserActions } from 'shared/core/modules/user';
import { navigationService } from 'src/navigation';

/** By then the next screen covers this one. */
const COVERED_MS = 1000;

/** Leads to a new room, which begins with the labels that the list is narrowed to. Nothing for who may not make one. */
export function useCreateRoom() {
  const dispatch = useDispatch();
  const labelIds = useSelector(selectRoomFilterLabelIds(useSelector(selectCurrentPoolId)));
  const showsEmptyState = useSelector(selectMayShowHomeEmptyState);
  const isAllowed = GuardHooks.use('Room.create');
  const createRoom = useEnsureOnline(() => {
    navigationService.navigate('CreateRoom', { labelIds });
    if (showsEmptyState) setTimeout(() => dispatch(UserActions.acknowledgeHomeEmptyState()), COVERED_MS);
  }, [labelIds, showsEmptyState]);
  return isAllowed ? createRoom : undefined;
}
