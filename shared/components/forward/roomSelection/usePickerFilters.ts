import { useState } from 'react';
import { useSelector } from 'react-redux';
import type { ChosenRoomFilters } from 'shared/components/roomFilters';
import { DEFAULT_ROOM_FILTERS, selectPoolFilterState } from 'shared/core/modules/filter';
import { selectCurrentPoolId } from 'shared/core/modules/pool';

/**
 * The workspace whose rooms are offered, and what narrows them. At first that's what people see on their list of rooms,
 * which stays as it is whatever they change here.
 */
export function usePickerFilters() {
  const currentPoolId = useSelector(selectCurrentPoolId);
  const listFilters = useSelector(selectPoolFilterState(currentPoolId));
  const [poolId, setPoolId] = useState(currentPoolId);
  const [filters, setFilters] = useState<ChosenRoomFilters>(listFilters);

  /** Every workspace has statuses, labels and people of its own: with those of another one no room would be left. */
  const changePool = (nextId: string) => {
    if (nextId === poolId) return;
    setPoolId(nextId);
    setFilters({ ...filters, statusId: undefined, labelIds: [], responsibleId: undefined });
  };
  const defaultFilters = poolId === currentPoolId ? listFilters : DEFAULT_ROOM_FILTERS;
  return { poolId, changePool, filters, setFilters, defaultFilters };
}
