/*
 * Turns stored user documents into the domain's users, pool memberships and settings.
 * normalizeUser and normalizeCurrentUser share the readers for pools and job, but the latter also
 * works without a document: it then gives the id with its other stored fields unset, and pools
 * stays undefined instead of an empty map. normalizeUsers takes null or no snapshots as an empty
 * list.
 */
import { UserPoolRole } from '../../domain/roles';
import {
  type CurrentUser,
  isValidUserJob,
  type User,
  type UserJob,
  type UserOnboardingState,
  type UserPool,
  type UserPoolInfo,
  type UserUnreadPools,
} from '../../domain/user';
import { parseDate } from '../../runtime/helpers';
import type { RawOnboarding, RawUser, RawUserPool, RawUserPoolInfo, RawUserUnreadPools } from '../raw';
import { readMap, readSnapshots, type Snapshot } from './reading';

/**
 * An empty role counts as missing too, because of the || operator, and gives STANDARD.
 */
export const normalizeUserPoolInfo = ({ role, joinedAt }: RawUserPoolInfo): UserPoolInfo => ({
  role: role || UserPoolRole.STANDARD,
  joinedAt: parseDate(joinedAt),
});

/**
 * A job that isValidUserJob doesn't accept is dropped, so the rest of the user can still be read.
 */
const readJob = (job?: string): UserJob | undefined => (job && isValidUserJob(job) ? job : undefined);

export const normalizeUser = (data: RawUser): User => ({
  username: data.username,
  firstName: data.firstName,
  lastName: data.lastName,
  usernameColor: data.usernameColor,
  pools: readMap(data.inPools, normalizeUserPoolInfo),
  job: readJob(data.job),
  isClonedFromDemo: data.isClonedFromDemo,
});

/** By user id. */
export const normalizeUsers = (snapshots?: readonly Snapshot<RawUser>[] | null): Record<string, User> =>
  Object.fromEntries(readSnapshots(snapshots ?? [], (id, data) => [id, normalizeUser(data)]));

/** The signed-in user exists before their document does. */
export const normalizeCurrentUser = (id: string, data?: RawUser): CurrentUser => ({
  id,
  username: data?.username,
  firstName: data?.firstName,
  lastName: data?.lastName,
  pools: data && readMap(data.inPools, normalizeUserPoolInfo),
  job: readJob(data?.job),
  superRole: data?.superRole,
  debug: data?.debug,
  pranked: data?.pranked,
  createdAt: parseDate(data?.createdAt),
});

/**
 * A flag that was never stored means that nothing is shown.
 */
export const normalizeUserOnboardingState = (data: RawOnboarding): UserOnboardingState => ({
  shouldShowConversationOnboardingButton: data.shouldShowConversationOnboarding ?? false,
  shouldShowPoolOnboarding: data.shouldShowPoolOnboarding ?? false,
});

/**
 * Takes the snapshot itself, as the document may not exist. The filter is then undefined.
 */
export const normalizeUserPool = (snapshot: Snapshot<RawUserPool>): UserPool => ({
  notificationFilter: snapshot.data()?.allowedNotificationSource,
});

/**
 * The user's id comes from the data. The document's own id is ignored.
 */
export const normalizeUserUnreadPools = (snapshots: readonly Snapshot<RawUserUnreadPools>[]): UserUnreadPools[] =>
  readSnapshots(snapshots, (_, { userId, unreadPools, updatedAt }) => ({
    userId,
    unreadPools,
    updatedAt: parseDate(updatedAt),
  }));
