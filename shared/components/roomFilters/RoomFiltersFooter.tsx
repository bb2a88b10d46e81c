/*
 * Ends a page of the filters with two buttons. One applies the whole draft, including what was
 * chosen on other pages, and then tells the caller; the other lets the page take back its own
 * choice.
 */
import { useTranslation } from 'react-i18next';
import { Button } from 'shared/uiKit';
import { useFilterRooms } from './RoomFiltersContext';
import { RoomFiltersSheet } from './sheet';

type RoomFiltersFooterProps = {
  onFiltered: () => void;
  /** Takes back what the page has chosen, and applies nothing. */
  onErase: () => void;
  /**
   * False while the page's filter has its default value, when there is nothing to take back.
   */
  canErase: boolean;
};

export function RoomFiltersFooter({ onFiltered, onErase, canErase }: RoomFiltersFooterProps) {
  const { t } = useTranslation();
  const filterRooms = useFilterRooms();
  return (
    <RoomFiltersSheet.Footer>
      <Button
        variant="QUATERNARY"
        text={t('roomFilters.eraseActionLabel')}
        disabled={!canErase}
        onPress={() => onErase()}
      />
      <Button
        text={t('roomFilters.filterActionLabel')}
        onPress={() => {
          filterRooms();
          onFiltered();
        }}
      />
    </RoomFiltersSheet.Footer>
  );
}
