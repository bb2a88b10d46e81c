/*
 * Connects a header's filter button to the store: the current pool's applied filters go in as the
 * starting point, and what the sheet hands back is reported to analytics and then stored for the
 * same pool. The caller's props are spread first, so the pool, the filters and the handlers set
 * here win over them.
 */
import type { ComponentProps } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { DEFAULT_ROOM_FILTERS, FilterStateActions, selectPoolFilterState } from 'shared/core/modules/filter';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { HeaderIconButton } from 'shared/uiKit';
import { RoomFiltersButton } from './RoomFiltersButton';
import type { ChosenRoomFilters } from './RoomFiltersContext';

/** Narrows the rooms of the current pool. */
export function HeaderFilterButton(props: ComponentProps<typeof HeaderIconButton>) {
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  const appliedFilters = useSelector(selectPoolFilterState(poolId));
  const apply = (filters: ChosenRoomFilters) => {
    if (!poolId) return;
    // The fields are picked one by one because a reset hands over the whole default filters, where
    // a search text could come along unnoticed by the type.
    const { visibility, statusId, labelIds, responsibleId, showArchived, readingStatus } = filters;
    trackEvent({
      eventName: 'Select Room Filters',
      visibility,
      has_status: statusId !== undefined,
      label_count: labelIds.length,
      has_responsible: responsibleId !== undefined,
      show_archived: showArchived,
      reading_status: readingStatus,
    });
    dispatch(
      FilterStateActions.setRoomFilters({
        poolId,
        visibility,
        statusId,
        labelIds,
        responsibleId,
        showArchived,
        readingStatus,
      }),
    );
  };
  return (
    <RoomFiltersButton
      {...props}
      poolId={poolId}
      filters={appliedFilters}
      defaultRoomFilters={DEFAULT_ROOM_FILTERS}
      onFilter={apply}
      onPress={() => trackEvent({ eventName: 'Click On Room Filters' })}
    />
  );
}
