/*
 * Turns the current filters into the short texts shown for each of them. Ids are looked up in the
 * store at render time, so a text follows a renamed option or user. Where no name can be found,
 * the status and the responsible give undefined.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { getSelectColumnOption } from 'shared/core/domain/schema';
import { selectRoomSchemaLabelsColumn, selectRoomSchemaStatusColumn } from 'shared/core/modules/schema';
import { selectUser } from 'shared/core/modules/user';
import { readingStatusLabels, visibilityLabels } from './labels';
import { useRoomFilters } from './RoomFiltersContext';

export function useVisibilitySummary(): string {
  const { t } = useTranslation();
  const { visibility, showArchived } = useRoomFilters();
  const label = t(visibilityLabels[visibility]);
  // With archived rooms included, their word comes first, followed by a comma and the visibility
  // label.
  return showArchived ? `${t('roomFilters.archived')}, ${label}` : label;
}

export function useStatusSummary(): string | undefined {
  const { poolId, statusId } = useRoomFilters();
  const column = useSelector(selectRoomSchemaStatusColumn(poolId));
  // Compared with undefined rather than tested for truth, so that any id that is set gets looked
  // up.
  return column && statusId !== undefined ? getSelectColumnOption(column, statusId)?.label : undefined;
}

/** In the order in which they were chosen. */
export function useLabelsSummary(): string | undefined {
  const { poolId, labelIds } = useRoomFilters();
  const column = useSelector(selectRoomSchemaLabelsColumn(poolId));
  // An id without an option adds nothing, so ['site', 'gone'] gives "Site". With no labels chosen
  // the result is an empty string, whereas a missing column gives undefined.
  return column && labelIds.flatMap((labelId) => getSelectColumnOption(column, labelId)?.label ?? []).join(', ');
}

/** Also names somebody who has left the workspace. */
export function useResponsibleSummary(): string | undefined {
  const { responsibleId } = useRoomFilters();
  return useSelector(selectUser(responsibleId))?.username;
}

export function useReadingStatusSummary(): string {
  const { t } = useTranslation();
  return t(readingStatusLabels[useRoomFilters().readingStatus]);
}
