/*
 * Offers the labels of the pool's schema, of which several can be chosen. The choice goes into the
 * shared draft and so outlasts the way back to the overview, until the footer applies the draft or
 * erases the labels.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { selectRoomSchemaLabelsColumn } from 'shared/core/modules/schema';
import { useRoomFilters } from '../RoomFiltersContext';
import { RoomFiltersScrollableList } from '../RoomFiltersScrollableList';
import { toOptionItems } from './toOptionItems';
import type { RoomFiltersPageProps } from './types';

export function RoomFiltersLabels({ onClose, onBack }: RoomFiltersPageProps) {
  const { t } = useTranslation();
  const { poolId, labelIds, setLabelIds, resetLabelIds, isDefaultLabelIds } = useRoomFilters();
  // There is no search bar, so the number of labels alone decides whether the list scrolls.
  return (
    <RoomFiltersScrollableList
      isMultiple
      headerTitle={t('roomFilters.label')}
      items={toOptionItems(useSelector(selectRoomSchemaLabelsColumn(poolId)))}
      selected={labelIds}
      setSelected={setLabelIds}
      onBack={onBack}
      onFiltered={onClose}
      onErase={resetLabelIds}
      canErase={!isDefaultLabelIds}
    />
  );
}
