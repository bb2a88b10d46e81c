import { identity } from 'platform/identity';
import type { CurrentUser, User, UserOnboardingState, UserPool, UserUnreadPools } from '../../domain/user';
import { errorReporting } from '../../runtime/errorReporting';
import {
  normalizeCurrentUser,
  normalizeUserOnboardingState,
  normalizeUserPool,
  normalizeUsers,
  normalizeUserUnreadPools,
} from '../normalisers/users';
import { readByIds, readQuery, where } from './database';
import { onSnapshotDoc, onSnapshotQuery } from './onSnapshot';
import { isBlockedByFirewall, takeFirewallSimulation } from './webVariant';

const createMembersQuery = (poolId: string) =>
  where('users', {}, { field: ['inPools', poolId], operator: '>=', value: {} });

export const userDocuments = {
  /** Also calls back while the user has no document. The flag says that a web page can't reach the database. */
  subscribeToCurrentUser(callback: (user: CurrentUser, isBlocked: boolean) => void) {
    const userId = identity.currentIdentity()?.uid;
    if (!userId) throw new Error('no current user');
    const isSimulated = takeFirewallSimulation();
    return onSnapshotDoc('subscribeToCurrentUser', { collection: 'users', id: userId }, (document) => {
      if (isSimulated) {
        console.warn('Simulating Firewall blocking');
        callback(normalizeCurrentUser(userId), true);
      } else {
        callback(normalizeCurrentUser(userId, document.data()), isBlockedByFirewall(document));
      }
    });
  },

  subscribeToUserOnboardingState: (userId: string, callback: (state: UserOnboardingState | undefined) => void) =>
    onSnapshotDoc('subscribeToUserOnboardingState', { collection: 'onboarding', id: userId }, (document) => {
      const data = document.data();
      callback(data && normalizeUserOnboardingState(data));
    }),

  /** Every member of the pool, by user id. The whole workspace may take a minute to arrive: other lists come first. */
  subscribeToUserPoolInfo: (poolId: string, callback: (users: Record<string, User>) => void) =>
    onSnapshotQuery('subscribeToUserPool', { ...createMembersQuery(poolId), isPatient: true }, ({ docs }) =>
      callback(normalizeUsers(docs)),
    ),

  /** Those members of the pool whom the device knows. */
  async getKeptPoolUsers(poolId: string): Promise<Record<string, User>> {
    try {
      const { docs } = await readQuery(createMembersQuery(poolId), 'cache');
      return normalizeUsers(docs);
    } catch (error) {
      errorReporting.reportError(error, `get kept users where poolId==${poolId}`);
      return {};
    }
  },

  /** At most ten at a time. Without network, whom the device doesn't know are waited for. */
  async getUnknownUsers(userIds: readonly string[]): Promise<Record<string, User>> {
    try {
      const { docs } = await readByIds('users', userIds);
      return normalizeUsers(docs);
    } catch (error) {
      errorReporting.reportError(error, `get users where userIds==${userIds}`);
      return {};
    }
  },

  subscribeToUserPool: (poolId: string, userId: string, callback: (userPool: UserPool) => void) =>
    onSnapshotQuery('subscribeToUserPool', where('userPoolsProjection', { userId, poolId }), ({ docs: [document] }) => {
      if (document) callback(normalizeUserPool(document));
    }),

  /** Only a dot tells of them: the first screen comes first. */
  subscribeToUserUnreadPools: (userId: string, callback: (unreadPools: UserUnreadPools[]) => void) =>
    onSnapshotQuery(
      'subscribeToUserUnreadPools',
      { ...where('userUnreadPools', { userId }), isPatient: true },
      ({ docs }) => callback(normalizeUserUnreadPools(docs)),
    ),
};
