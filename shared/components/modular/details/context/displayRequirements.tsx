import { type ReactNode, useCallback } from 'react';
import { useSelector } from 'react-redux';
import { selectCurrentPoolId, selectPoolCurrencyCode } from 'shared/core/modules/pool';
import { selectAllPoolUsers, selectCurrentUserId, selectTestComing } from 'shared/core/modules/user';
import { createMeshContext, useMeshContextSetup } from 'shared/uiKit/hooks';
import { type UsersById, useGetOrLoadUsers } from './useGetOrLoadUsers';

/** What showing the values of a record takes beyond the record. */
export type ModularDisplayRequirements = {
  /** Of the current pool, "" without one. */
  poolId: string;
  /** "" while nobody is signed in. */
  currentUserId: string;
  /** Those that are not known yet are fetched, and missing until then. */
  getOrLoadUsers: (userIds: readonly string[]) => UsersById;
  /** Whether somebody who is missing is about to be known. */
  isUserComing: (userId: string) => boolean;
  /** The members of the current pool that the user may know of. Changes when they do. */
  getPoolUsers: () => UsersById;
  currencyCode: string;
};

export const ModularDisplayRequirementsContext = createMeshContext<ModularDisplayRequirements>();

/** To be put around whatever shows values of records. */
export function ModularDisplayRequirementsProvider({ children }: { children: ReactNode }) {
  const poolId = useSelector(selectCurrentPoolId) ?? '';
  const currentUserId = useSelector(selectCurrentUserId) ?? '';
  const poolUsers: UsersById = useSelector(selectAllPoolUsers(poolId));
  const currencyCode = useSelector(selectPoolCurrencyCode(poolId));
  const getOrLoadUsers = useGetOrLoadUsers();
  const getPoolUsers = useCallback(() => poolUsers, [poolUsers]);
  const isUserComing = useSelector(selectTestComing);
  const value = useMeshContextSetup({
    poolId,
    currentUserId,
    getOrLoadUsers,
    isUserComing,
    getPoolUsers,
    currencyCode,
  });
  return <ModularDisplayRequirementsContext value={value}>{children}</ModularDisplayRequirementsContext>;
}
