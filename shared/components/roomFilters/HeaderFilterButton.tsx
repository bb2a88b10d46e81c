import { type ComponentProps, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import type { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import {
  DEFAULT_ROOM_FILTERS,
  FilterStateActions,
  selectActiveFiltersCountAndText,
  selectPoolFilterState,
} from 'shared/core/modules/filter';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { trackEvent } from 'shared/core/runtime/analytics';
import { HeaderIconButton } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import type { ChosenRoomFilters } from './RoomFiltersContext';
import { RoomFiltersSheetComposition } from './RoomFiltersSheetComposition';
import { RoomFiltersSheet } from './sheet';

/** Says how many filters narrow the rooms of the current pool, and opens them. */
export function HeaderFilterButton(props: ComponentProps<typeof HeaderIconButton>) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const button = useRef<View>(null);
  const [isOpen, open, close] = useBooleanState();
  const poolId = useSelector(selectCurrentPoolId);
  const appliedFilters = useSelector(selectPoolFilterState(poolId));
  const { activeFiltersCount, activeFiltersCountAsText } = useSelector(selectActiveFiltersCountAndText(poolId));
  const apply = (filters: ChosenRoomFilters) => {
    if (!poolId) return;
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
    <>
      <HeaderIconButton
        condensed
        icon="filter-funnel-03"
        text={activeFiltersCountAsText}
        accessibilityLabel={`${t('roomFilters.filter')} ${activeFiltersCountAsText}`.trim()}
        selected={activeFiltersCount > 0}
        {...props}
        reference={button}
        onPress={() => {
          trackEvent({ eventName: 'Click On Room Filters' });
          open();
        }}
      />
      {poolId && (
        <RoomFiltersSheet.Host open={isOpen} onClose={close} anchor={button} placement="bottom-start">
          <RoomFiltersSheetComposition
            poolId={poolId}
            onFilter={apply}
            initialRoomFilters={appliedFilters}
            defaultRoomFilters={DEFAULT_ROOM_FILTERS}
            onClose={close}
          />
        </RoomFiltersSheet.Host>
      )}
    </>
  );
}
