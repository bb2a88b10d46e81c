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
import { type CollectionDocument, readByIds, readQuery, where } from './database';
import { onSnapshotDoc, onSnapshotQuery } from './onSnapshot';
import { isBlockedByFirewall, takeFirewallSimulation } from './webVariant';

const MEMBER_PAGE_SIZE = 100;
/** The rest comes at once: nobody may listen to any number of lists. */
const MOST_MEMBER_PAGES = 10;

type UserDocument = CollectionDocument<'users'>;
type MemberPage = {
  stop: () => void;
  /** Nothing until the page has come. */
  users?: Record<string, User>;
  /** Of the member after whom the next page begins. */
  lastId?: string;
  /** Until then, the device may have shown no more than the few members that it knows. */
  isConfirmed?: boolean;
};

const createMembersQuery = (poolId: string) =>
  where('users', {}, { field: ['inPools', poolId], operator: '>=', value: {} });

export const userDocuments = {
  /** Also calls back while the user has no document. The flag says that a web page can't reach the database. */
  subscribeToCurrentUser(callback: (user: CurrentUser, isBlocked: boolean) => void) {
    const userId = identity.currentIdentity()?.uid;
    if (!userId) throw new Error('no current user');
    const isSimulated = takeFirewallSimulation();
    return onSnapshotDoc(
      'subscribeToCurrentUser',
      { collection: 'users', id: userId, isForFirstScreen: true },
      (document) => {
        if (isSimulated) {
          console.warn('Simulating Firewall blocking');
          callback(normalizeCurrentUser(userId), true);
        } else {
          callback(normalizeCurrentUser(userId, document.data()), isBlockedByFirewall(document));
        }
      },
    );
  },

  subscribeToUserOnboardingState: (userId: string, callback: (state: UserOnboardingState | undefined) => void) =>
    onSnapshotDoc(
      'subscribeToUserOnboardingState',
      { collection: 'onboarding', id: userId, isForFirstScreen: true },
      (document) => {
        const data = document.data();
        callback(data && normalizeUserOnboardingState(data));
      },
    ),

  /**
   * Every member of the pool, by user id, once all have come. The whole workspace may take a minute to arrive, so it comes
   * in pages, between which whatever a screen waits for goes first. What the device knows comes before, and isn't whole.
   */
  subscribeToUserPoolInfo(poolId: string, callback: (users: Record<string, User>, isWhole: boolean) => void) {
    const pages: MemberPage[] = [];
    function follow(index: number, startAfter?: UserDocument): void {
      pages[index]?.stop();
      const limit = index < MOST_MEMBER_PAGES ? MEMBER_PAGE_SIZE : undefined;
      const query = { ...createMembersQuery(poolId), startAfter, limit, isPatient: true };
      const page: MemberPage = {
        stop: onSnapshotQuery('subscribeToUserPool', query, ({ docs, metadata }) => {
          page.isConfirmed ||= !metadata.fromCache;
          receive(docs);
        }),
      };
      pages[index] = page;

      function receive(docs: readonly UserDocument[]): void {
        const last = docs.length === limit ? docs.at(-1) : undefined;
        const isSameEnd = page.users !== undefined && page.lastId === last?.id;
        page.users = normalizeUsers(docs);
        page.lastId = last?.id;
        if (!last) for (const { stop } of pages.splice(index + 1)) stop();
        else if (!isSameEnd) follow(index + 1, last);
        if (!pages.every(({ users }) => users)) return;
        const isWhole = pages.every(({ isConfirmed }) => isConfirmed);
        callback(Object.assign({}, ...pages.map(({ users }) => users)), isWhole);
      }
    }
    follow(0);
    return () => {
      for (const { stop } of pages) stop();
    };
  },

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
