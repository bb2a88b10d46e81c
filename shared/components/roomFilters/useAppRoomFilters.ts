import { useSelector } from 'react-redux';
import { selectPoolFilterState } from 'shared/core/modules/filter';
import { selectCurrentPoolId } from 'shared/core/modules/pool';

/** What the lists of the current pool are narrowed to. The filters stay the same record until one of them changes. */
export function useAppRoomFilters() {
  const poolId = useSelector(selectCurrentPoolId);
  const filters = useSelector(selectPoolFilterState(poolId));
  return { poolId, filters };
}
