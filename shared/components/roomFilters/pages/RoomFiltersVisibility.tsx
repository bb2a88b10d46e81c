/*
 * Offers two settings on one page: whose rooms are shown, as a single choice, and whether archived
 * ones are included, as a toggle. Both write straight to the shared filter context, and the footer
 * erases them together. Which choices appear depends on the rights of the current user.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { LabelledToggle } from 'shared/components/toggle';
import { Visibility } from 'shared/core/modules/filter';
import { selectCurrentContextAtLeastAdminOrSuperadmin, selectCurrentUserIsSuperadmin } from 'shared/core/modules/user';
import { ZSelectionList } from 'shared/uiKit';
import { visibilityLabels } from '../labels';
import { useRoomFilters } from '../RoomFiltersContext';
import { RoomFiltersFooter } from '../RoomFiltersFooter';
import { RoomFiltersSheet } from '../sheet';
import type { RoomFiltersPageProps } from './types';

/** What the user may choose. */
function useVisibilities(): readonly Visibility[] {
  // The two checks add up rather than exclude each other: a standard user gets one entry, an
  // administrator two, and a user who passes both checks three.
  const isAdministrator = useSelector(selectCurrentContextAtLeastAdminOrSuperadmin);
  const isSuperadmin = useSelector(selectCurrentUserIsSuperadmin);
  return [
    Visibility.MEMBER,
    ...(isAdministrator ? [Visibility.ALL] : []),
    ...(isSuperadmin ? [Visibility.SUPERADMIN] : []),
  ];
}

export function RoomFiltersVisibility({ onClose, onBack }: RoomFiltersPageProps) {
  const { t } = useTranslation();
  const filters = useRoomFilters();
  return (
    <>
      <RoomFiltersSheet.Header withBackBehavior onClose={onBack}>
        {t('roomFilters.visibility')}
      </RoomFiltersSheet.Header>
      <RoomFiltersSheet.Content>
        <ZSelectionList
          disableScroll
          noPadding
          minSelection={1}
          items={useVisibilities().map((identifier) => ({ identifier, label: t(visibilityLabels[identifier]) }))}
          selected={[filters.visibility]}
          setSelected={([chosen]) => {
            // The cast holds because the identifiers in the list all come from useVisibilities.
            if (chosen) filters.setVisibility(chosen as Visibility);
          }}
        />
        <LabelledToggle
          id="ide2e-toggle-archived-conversations"
          label={t('roomFilters.archivedConversations')}
          value={filters.showArchived}
          setValue={filters.setShowArchived}
        />
      </RoomFiltersSheet.Content>
      <RoomFiltersFooter
        onFiltered={onClose}
        onErase={() => {
          // Both are reset since the page has a single erase button, which is enabled as soon as
          // either setting differs from its default.
          filters.resetVisibility();
          filters.resetShowArchived();
        }}
        canErase={!filters.isDefaultVisibility || !filters.isDefaultShowArchived}
      />
    </>
  );
}
