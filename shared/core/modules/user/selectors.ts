/*
 * Reads the user slice, and with it the actor and the current pool, for the rest of the app. Plain
 * selectors hand out stored fields; the derived ones build on them, from the signed-in user's
 * document to their role in a pool to a yes or no about that role. Names come from the common map
 * of users, lists of members from the map of one pool. The lists are memoized by pool id, so that
 * unchanged input gives back the same object.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { checkGuard } from '../../domain/permissions/guards';
import {
  getUserPoolRole,
  isAtLeastPoolAdmin,
  isAtLeastPoolStandard,
  isPoolOwner,
  UserPoolRole,
} from '../../domain/roles';
import { isUserSuperadmin } from '../../domain/user';
import { COMING_USERNAME, getUsername } from '../../domain/username';
import { maybeId } from '../../runtime/sagaHelpers';
import { selectActor } from '../actor/selectors';
import type { ActorSlice } from '../actor/types';
import { selectCurrentPoolId } from '../pool/selectors';
import type { PoolSlice } from '../pool/types';
import type { UserSlice, Users } from './types';

export const selectAuthState = ({ user }: UserSlice) => user.authState;
export const selectCurrentUserAuth = ({ user }: UserSlice) => user.userAuth;
export const selectCurrentUserId = (state: UserSlice) => selectCurrentUserAuth(state)?.uid;
/**
 * The user's own document, which arrives after the sign-in: for a while selectCurrentUserId can
 * give an id while this is still undefined.
 */
export const selectCurrentUser = ({ user }: UserSlice) => user.currentUser;
export const selectCurrentUserPools = (state: UserSlice) => selectCurrentUser(state)?.pools;
export const selectCurrentUserIsSuperadmin = (state: UserSlice) => isUserSuperadmin(selectCurrentUser(state));
export const selectOnboardingFetched = ({ user }: UserSlice) => user.onboarding?.fetched;
export const selectOnboardingState = ({ user }: UserSlice) => user.onboarding?.state;
export const selectMayShowHomeEmptyState = ({ user }: UserSlice) => user.mayShowHomeEmptyState;
export const selectBlockedUserIds = ({ user }: UserSlice) => user.blockedUserIds;

export const selectUsers = ({ user }: UserSlice) => user.users;
export const selectUser = maybeId((userId) => (state: UserSlice) => selectUsers(state)[userId]);
export const selectArePoolUsersComing = ({ user }: UserSlice) => user.isLoadingPoolUsers;
/** Tells strangers from those who are still on their way, alone or with all members of the workspace. */
export const selectTestComing = createSelector(
  [selectUsers, selectArePoolUsersComing, ({ user }: UserSlice) => user.strangers],
  (users, arePoolUsersComing, strangers) =>
    (userId = '') =>
      users[userId] === undefined && (arePoolUsersComing || strangers?.[userId] === 'coming'),
);
/**
 * For one person. The boolean stays equal while others are loaded, whereas selectTestComing hands
 * out a new function whenever the users change.
 */
export const selectIsUserComing = (userId?: string) => (state: UserSlice) => selectTestComing(state)(userId);
/** Gives everybody's names, for lists of people. */
export const selectNameUser = createSelector(
  [selectUsers, selectTestComing],
  (users, isComing) =>
    (userId = '') =>
      isComing(userId) ? COMING_USERNAME : getUsername(users[userId]),
);
export const selectUsername = (userId?: string) => (state: UserSlice) => selectNameUser(state)(userId);

/**
 * Memoized by both ids, so the same pair gets the same selector function back instead of a new one
 * at each call.
 */
export const selectUserRole = weakMapMemoize(
  (userId?: string, poolId?: string) => (state: UserSlice) => getUserPoolRole(selectUser(userId)(state), poolId),
);
export const selectCurrentUserRole = weakMapMemoize(
  (poolId?: string) => (state: UserSlice) => getUserPoolRole(selectCurrentUser(state), poolId),
);

/** Whether the user has no workspace of their own, only such as they were invited to. */
export const selectIsExternalInAllPools = (state: UserSlice): boolean =>
  !selectCurrentUserIsSuperadmin(state) &&
  !Object.values(selectCurrentUserPools(state) ?? {}).some(({ role }) => isAtLeastPoolStandard(role));

type Test = (role: UserPoolRole) => boolean;

const testRole = (test: Test) =>
  weakMapMemoize((poolId?: string) => (state: UserSlice) => test(selectCurrentUserRole(poolId)(state)));
/**
 * A superadmin passes before any role is looked up, even with an empty map of pools or without a
 * pool id.
 */
const testRoleOrSuperadmin = (test: Test) =>
  weakMapMemoize(
    (poolId?: string) => (state: UserSlice) =>
      selectCurrentUserIsSuperadmin(state) || test(selectCurrentUserRole(poolId)(state)),
  );

export const selectCurrentUserAtLeastStandard = testRole(isAtLeastPoolStandard);
export const selectCurrentUserAtLeastAdmin = testRole(isAtLeastPoolAdmin);
export const selectCurrentUserAccountOwner = testRole(isPoolOwner);
export const selectCurrentUserAtLeastStandardOrSuperadmin = testRoleOrSuperadmin(isAtLeastPoolStandard);
export const selectCurrentUserAtLeastAdminOrSuperadmin = testRoleOrSuperadmin(isAtLeastPoolAdmin);
const selectCurrentUserAccountOwnerOrSuperadmin = testRoleOrSuperadmin(isPoolOwner);

/**
 * Looks up the current pool at the time of the call, so that one selector without arguments
 * follows a switch of pools.
 */
const inCurrentPool =
  (select: (poolId?: string) => (state: UserSlice) => boolean) =>
  (state: UserSlice & PoolSlice): boolean =>
    select(selectCurrentPoolId(state))(state);

export const selectCurrentContextAtLeastAdmin = inCurrentPool(selectCurrentUserAtLeastAdmin);
export const selectCurrentContextAtLeastStandardOrSuperadmin = inCurrentPool(
  selectCurrentUserAtLeastStandardOrSuperadmin,
);
export const selectCurrentContextAtLeastAdminOrSuperadmin = inCurrentPool(selectCurrentUserAtLeastAdminOrSuperadmin);
export const selectCurrentContextOwnerOrSuperadmin = inCurrentPool(selectCurrentUserAccountOwnerOrSuperadmin);

/**
 * One shared empty result: callers that compare by identity see no change while there is nobody to
 * give.
 */
const noUsers: Users = Object.freeze({});

const selectStoredPoolUsers =
  (poolId?: string) =>
  ({ user }: UserSlice): Users =>
    (poolId && user.poolUsers[poolId]) || noUsers;

/**
 * Builds a new object even if nobody drops out, so it has to run inside a memoized selector.
 */
const filterUsers = (users: Users, isKept: (userId: string, user: Users[string]) => boolean): Users =>
  Object.fromEntries(Object.entries(users).filter(([userId, user]) => isKept(userId, user)));

/**
 * The same pool id and flag bring back the same selector and with it its cached result, which is
 * filtered anew when that pool's users or the actor change. A selector made afresh on each call
 * would start with an empty cache and give a new object every time.
 */
const createPoolUsersSelector = weakMapMemoize((poolId: string | undefined, excludeDemo: boolean) =>
  createSelector([selectStoredPoolUsers(poolId), selectActor], (users, actor) => {
    if (!poolId || !actor) return noUsers;
    const [seesExternals] = checkGuard('PoolMembers.listExternalPoolMembers', actor, poolId);
    return filterUsers(users, (userId, user) => {
      if (excludeDemo && user.isClonedFromDemo) return false;
      // Guests are hidden from an actor who may not list them, except the actor's own entry. With
      // ann and guest as externals and bob as standard, ann gets herself and bob when the guard
      // says no.
      return userId === actor.userId || seesExternals || getUserPoolRole(user, poolId) !== UserPoolRole.EXTERNAL;
    });
  }),
);

/**
 * Narrows the list of visible members further, so the exclusion of demo users holds here too. The
 * actor has no exception: an external one is missing from the result.
 */
const createInternalPoolUsersSelector = weakMapMemoize((poolId: string | undefined, excludeDemo: boolean) =>
  createSelector([createPoolUsersSelector(poolId, excludeDemo)], (users) =>
    poolId ? filterUsers(users, (_, user) => isAtLeastPoolStandard(getUserPoolRole(user, poolId))) : noUsers,
  ),
);

type PoolUsersSelector = (state: UserSlice & ActorSlice) => Users;

/** Those members of the pool that the signed-in user may know of. */
export const selectAllPoolUsers = (poolId?: string, excludeDemo = false): PoolUsersSelector =>
  createPoolUsersSelector(poolId, excludeDemo);

/** Without the guests. */
export const selectInternalPoolUsers = (poolId?: string, excludeDemo = false): PoolUsersSelector =>
  createInternalPoolUsersSelector(poolId, excludeDemo);
