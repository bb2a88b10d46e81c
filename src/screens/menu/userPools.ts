/*
 * Joins the user's workspace locations with the loaded workspaces and their unread counts, and
 * decides how a workspace is presented. Callers pass the answer of the variant hook on to the name
 * hook, so that the logo and the name follow one decision.
 */
import { createSelector } from '@reduxjs/toolkit';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { Pool } from 'shared/core/domain/pool';
import { isAtLeastPoolStandard } from 'shared/core/domain/roles';
import { type PoolLocation, selectPoolLocations, selectPools, selectUnreadPools } from 'shared/core/modules/pool';
import { selectCurrentUser, selectCurrentUserIsSuperadmin, selectIsExternalInAllPools } from 'shared/core/modules/user';

export type UserPoolEntry = { readonly location: PoolLocation; readonly pool: Pool; readonly unreadCount: number };

/** The workspaces that the user can switch to, in the order in which they joined. */
export const selectUserPools = createSelector(
  [selectPoolLocations, selectPools, selectUnreadPools],
  (locations = [], pools, unreadPools): readonly UserPoolEntry[] =>
    locations.flatMap((location) => {
      // A location whose workspace isn't loaded yields an empty array, which flatMap drops without
      // a gap.
      const pool = pools[location.poolId];
      return pool ? [{ location, pool, unreadCount: unreadPools[location.poolId] ?? 0 }] : [];
    }),
);

export const useIsCurrentUserExternalInAllPools = (): boolean => useSelector(selectIsExternalInAllPools);

/** Whether the workspace shows as one that somebody else shares with the user. */
export function useExternalPoolVariant(poolId: string | undefined): boolean {
  const membership = useSelector(selectCurrentUser)?.pools?.[poolId ?? ''];
  const isSuperadmin = useSelector(selectCurrentUserIsSuperadmin);
  // This return comes after both selectors because React needs the same hooks on every render,
  // with or without an id.
  if (!poolId) return false;
  // With a membership the role decides. Without one the workspace counts as external, except for a
  // superadmin.
  return membership ? !isAtLeastPoolStandard(membership.role) : !isSuperadmin;
}

/**
 * A missing pool gets the translated placeholder, which still takes the suffix if isExternal is
 * true.
 */
export function useExternalAwarePoolName(pool: Pool | undefined, isExternal: boolean): string {
  const { t } = useTranslation();
  const name = pool?.name ?? t('unknownTeam');
  return isExternal ? `${name} (${t('sharedWithMe')})` : name;
}
