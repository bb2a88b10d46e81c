import { type ComponentProps, type ReactNode, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import type { View } from 'react-native';
import { getActiveFiltersCountAndText, type RoomFilters } from 'shared/core/modules/filter';
import { HeaderIconButton } from 'shared/uiKit';
import { useBooleanState, useHasBeenDrawn } from 'shared/uiKit/hooks';
import type { ChosenRoomFilters } from './RoomFiltersContext';
import { RoomFiltersSheetComposition } from './RoomFiltersSheetComposition';
import { RoomFiltersSheet } from './sheet';

type RoomFiltersButtonProps = Omit<ComponentProps<typeof HeaderIconButton>, 'onPress'> & {
  /** Whose rooms are listed. */
  poolId: string | undefined;
  filters: RoomFilters;
  /** What "reset" goes back to. */
  defaultRoomFilters: RoomFilters;
  onFilter: (filters: ChosenRoomFilters) => void;
  /** Also opens the filters. */
  onPress?: () => void;
};

/** Says how many filters narrow a list of rooms, and opens them. */
export function RoomFiltersButton(props: RoomFiltersButtonProps) {
  const { poolId, filters, defaultRoomFilters, onFilter, onPress, ...button } = props;
  const { t } = useTranslation();
  const anchor = useRef<View>(null);
  const [isOpen, open, close] = useBooleanState();
  const hasBeenDrawn = useHasBeenDrawn();
  const { activeFiltersCount, activeFiltersCountAsText } = getActiveFiltersCountAndText(filters);
  // The sheet stays as it is while it closes: the rooms would wait for it to be drawn again.
  const sheetBody = useRef<ReactNode>(null);
  if (poolId && isOpen) {
    sheetBody.current = (
      <RoomFiltersSheetComposition
        poolId={poolId}
        onFilter={onFilter}
        initialRoomFilters={filters}
        defaultRoomFilters={defaultRoomFilters}
        onClose={close}
      />
    );
  }
  return (
    <>
      <HeaderIconButton
        condensed
        icon="filter-funnel-03"
        text={activeFiltersCountAsText}
        accessibilityLabel={`${t('roomFilters.filter')} ${activeFiltersCountAsText}`.trim()}
        selected={activeFiltersCount > 0}
        {...button}
        reference={anchor}
        onPress={() => {
          onPress?.();
          open();
        }}
      />
      {poolId && hasBeenDrawn && (
        <RoomFiltersSheet.Host open={isOpen} onClose={close} anchor={anchor} placement="bottom-start">
          {sheetBody.current}
        </RoomFiltersSheet.Host>
      )}
    </>
  );
}
