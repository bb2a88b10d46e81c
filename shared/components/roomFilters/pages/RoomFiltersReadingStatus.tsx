/*
 * Offers the reading statuses, of which one is chosen at a time, and keeps the choice in the
 * shared draft until the footer applies or erases it.
 */
import { useTranslation } from 'react-i18next';
import type { ReadingStatus } from 'shared/core/modules/filter';
import { ZSelectionList } from 'shared/uiKit';
import { readingStatusLabels } from '../labels';
import { useRoomFilters } from '../RoomFiltersContext';
import { RoomFiltersFooter } from '../RoomFiltersFooter';
import { RoomFiltersSheet } from '../sheet';
import type { RoomFiltersPageProps } from './types';

/**
 * String keys keep the order in which they are written, so the options come as 'all', 'unread',
 * 'read'.
 */
const readingStatuses = Object.keys(readingStatusLabels) as ReadingStatus[];

export function RoomFiltersReadingStatus({ onClose, onBack }: RoomFiltersPageProps) {
  const { t } = useTranslation();
  const { readingStatus, setReadingStatus, resetReadingStatus, isDefaultReadingStatus } = useRoomFilters();
  return (
    <>
      <RoomFiltersSheet.Header withBackBehavior onClose={onBack}>
        {t('roomFilters.readingStatus')}
      </RoomFiltersSheet.Header>
      <RoomFiltersSheet.Content>
        <ZSelectionList
          disableScroll
          noPadding
          items={readingStatuses.map((identifier) => ({ identifier, label: t(readingStatusLabels[identifier]) }))}
          selected={[readingStatus]}
          setSelected={([chosen]) => {
            // An empty selection changes nothing, as the filter needs a value at all times. The
            // cast holds because the identifiers offered come from readingStatuses.
            if (chosen) setReadingStatus(chosen as ReadingStatus);
          }}
        />
      </RoomFiltersSheet.Content>
      <RoomFiltersFooter onFiltered={onClose} onErase={resetReadingStatus} canErase={!isDefaultReadingStatus} />
    </>
  );
}
