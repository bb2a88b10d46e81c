import { useDispatch, useSelector } from 'react-redux';
import { PoolActions, selectCurrentPoolLocation, selectPoolLocations } from 'shared/core/modules/pool';

/** Gives what leads to another workspace, if the person has one: only the present one is closed to them. */
export function useOtherWorkspace(): (() => void) | undefined {
  const dispatch = useDispatch();
  const present = useSelector(selectCurrentPoolLocation);
  const other = useSelector(selectPoolLocations)?.find(({ poolId }) => poolId !== present?.poolId);
  return other && (() => dispatch(PoolActions.switchPool(other)));
}
