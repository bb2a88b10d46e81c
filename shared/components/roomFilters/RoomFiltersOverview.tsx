/*
 * Draws the first page of the filters' sheet: a card for each filter with a summary of its value
 * in the draft, and the buttons that reset or apply them all. A tap on a card hands its page key
 * to onNavigate, which puts that page in place of this one. Both buttons close the sheet when they
 * are done.
 */
import { useTranslation } from 'react-i18next';
import { GuardHooks } from 'shared/core/modules/actor';
import { Button, SummarizedActionCard } from 'shared/uiKit';
import { useFilterRooms, useRoomFilters } from './RoomFiltersContext';
import type { RoomFiltersPageKey } from './RoomFiltersSheetComposition';
import { RoomFiltersSheet } from './sheet';
import {
  useLabelsSummary,
  useReadingStatusSummary,
  useResponsibleSummary,
  useStatusSummary,
  useVisibilitySummary,
} from './summaries';

type RoomFiltersOverviewProps = { onClose: () => void; onNavigate: (page: RoomFiltersPageKey) => void };

/** All filters with what is chosen in each. */
export function RoomFiltersOverview({ onClose, onNavigate }: RoomFiltersOverviewProps) {
  const { t } = useTranslation();
  const { isDefaultAllValues, onReset } = useRoomFilters();
  const filterRooms = useFilterRooms();
  const mayListMembers = GuardHooks.use('PoolMembers.listExternalPoolMembers');
  // Called whether or not the card is shown, because a hook inside the condition below would
  // change the order of hooks when the permission changes.
  const responsible = useResponsibleSummary();
  // A key names the page to open and also the label, so 'status' is shown as 'roomFilters.status'.
  const summaries: readonly (readonly [RoomFiltersPageKey, string | undefined])[] = [
    ['visibility', useVisibilitySummary()],
    ['status', useStatusSummary()],
    ['label', useLabelsSummary()],
    ...(mayListMembers ? ([['responsible', responsible]] as const) : []),
    ['readingStatus', useReadingStatusSummary()],
  ];
  return (
    <>
      <RoomFiltersSheet.Header onClose={onClose}>{t('roomFilters.filter')}</RoomFiltersSheet.Header>
      <RoomFiltersSheet.Content>
        {summaries.map(([page, summary]) => (
          <SummarizedActionCard
            key={page}
            label={t(`roomFilters.${page}`)}
            summary={summary}
            onPress={() => onNavigate(page)}
          />
        ))}
      </RoomFiltersSheet.Content>
      <RoomFiltersSheet.Footer>
        <Button
          variant="QUATERNARY"
          text={t('roomFilters.resetActionLabel')}
          disabled={isDefaultAllValues}
          onPress={() => {
            // This applies the defaults by itself. Calling filterRooms afterwards would hand over
            // the draft of this render and undo the reset.
            onReset();
            onClose();
          }}
        />
        <Button
          text={t('roomFilters.filterActionLabel')}
          onPress={() => {
            filterRooms();
            onClose();
          }}
        />
      </RoomFiltersSheet.Footer>
    </>
  );
}
