/*
 * Lets one status be picked out of the options of the pool's status column, in the column's order.
 * The pick is kept in the shared filter context, and a pool without that column gets an empty
 * list.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { selectRoomSchemaStatusColumn } from 'shared/core/modules/schema';
import { useRoomFilters } from '../RoomFiltersContext';
import { RoomFiltersScrollableList } from '../RoomFiltersScrollableList';
import { toOptionItems } from './toOptionItems';
import type { RoomFiltersPageProps } from './types';

export function RoomFiltersStatus({ onClose, onBack }: RoomFiltersPageProps) {
  const { t } = useTranslation();
  const { poolId, statusId, setStatusId, resetStatusId, isDefaultStatusId } = useRoomFilters();
  return (
    <RoomFiltersScrollableList
      headerTitle={t('roomFilters.status')}
      items={toOptionItems(useSelector(selectRoomSchemaStatusColumn(poolId)))}
      selected={statusId === undefined ? [] : [statusId]}
      setSelected={([chosen]) => {
        // Nothing is written when the selection comes back empty, so a chosen status stays until
        // it is erased or replaced.
        if (chosen) setStatusId(chosen);
      }}
      onBack={onBack}
      onFiltered={onClose}
      onErase={resetStatusId}
      canErase={!isDefaultStatusId}
    />
  );
}
