/*
 * Lets one person of the pool be picked as the responsible that rooms are filtered by. The people
 * come from the store and are labelled and sorted when that data changes, then narrowed on each
 * render by the search text, which lives in this page and not in the filters. A pick goes to the
 * shared filter context, and the marked row is read back from there.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { selectAllPoolUsers, selectCurrentUserId } from 'shared/core/modules/user';
import { compareStrings } from 'shared/core/runtime/helpers';
import { useRoomFilters } from '../RoomFiltersContext';
import { RoomFiltersScrollableList } from '../RoomFiltersScrollableList';
import { getFriendlyUserLabelFromUserPools } from './getFriendlyUserLabelFromUserPools';
import type { RoomFiltersPageProps } from './types';

/** The people of the pool by their names. */
function useUserItems(poolId: string) {
  const { t } = useTranslation();
  const users = useSelector(selectAllPoolUsers(poolId));
  const currentUserId = useSelector(selectCurrentUserId);
  return useMemo(
    () =>
      Object.entries(users)
        .map(([userId, { username = '', pools: userPools }]) => {
          const about = { userId, username, currentUserId, currentPoolId: poolId, userPools, t };
          const label = getFriendlyUserLabelFromUserPools(about);
          // The label may end in a mark such as "(You)", whereas the search runs on the bare
          // username, so typing that mark finds nobody by it.
          return { identifier: userId, label, icon: 'user-01', soughtName: normalizeTextForSearch(username) } as const;
        })
        .sort((one, other) => compareStrings(one.label, other.label)),
    [users, currentUserId, poolId, t],
  );
}

export function RoomFiltersResponsible({ onClose, onBack }: RoomFiltersPageProps) {
  const { t } = useTranslation();
  const { poolId, responsibleId, setResponsibleId, resetResponsibleId, isDefaultResponsibleId } = useRoomFilters();
  const [searchText, setSearchText] = useState('');
  const items = useUserItems(poolId);
  // Normalized as the names are, so that "eve " finds "Ève".
  const sought = normalizeSoughtText(searchText);
  return (
    <RoomFiltersScrollableList
      headerTitle={t('roomFilters.responsible')}
      items={items.filter(({ soughtName }) => soughtName.includes(sought))}
      selected={responsibleId === undefined ? [] : [responsibleId]}
      setSelected={([chosen]) => {
        // An empty selection is ignored, so this handler never clears the filter; that is left to
        // onErase.
        if (chosen) setResponsibleId(chosen);
      }}
      withSearchBar
      searchText={searchText}
      setSearchText={setSearchText}
      totalItemCount={items.length}
      onBack={onBack}
      onFiltered={onClose}
      onErase={resetResponsibleId}
      canErase={!isDefaultResponsibleId}
    />
  );
}
