import { isInOwnWords, type OwnWords, userJobs } from './answers';
import type { UserPoolRole } from './roles';
import type { NotificationFilter } from './room';

/** One of the list, or the user's own words. */
export type UserJob = (typeof userJobs)[number] | OwnWords;

export const isOtherJob = isInOwnWords;

export const isValidUserJob = (job: string): job is UserJob =>
  isOtherJob(job) || userJobs.some((userJob) => userJob === job);

/** A user's membership of a pool. Whoever has none is an outsider there. */
export type UserPoolInfo = { role: Exclude<UserPoolRole, 'outsider'>; joinedAt: Date };

type UserBase = {
  username?: string;
  firstName?: string;
  lastName?: string;
  job?: UserJob;
};

export type User = UserBase & {
  usernameColor?: string;
  /** By pool id. */
  pools: Record<string, UserPoolInfo>;
  /** Came with the copy of the demonstration pool: nobody real. */
  isClonedFromDemo?: boolean;
};

/** The signed-in user. */
export type CurrentUser = UserBase & {
  id: string;
  /** By pool id. Absent while the user has no document. */
  pools?: Record<string, UserPoolInfo>;
  /** An administrator of the whole service is a superadmin. */
  superRole?: 'administrator';
  /** Keeps a log on the device. */
  debug?: boolean;
  pranked?: boolean;
  createdAt: Date;
};

/** What is still to be shown to a newcomer. */
export type UserOnboardingState = {
  shouldShowConversationOnboardingButton: boolean;
  shouldShowPoolOnboarding: boolean;
};

/** A user's own settings in a pool. */
export type UserPool = { notificationFilter?: NotificationFilter };

export type UserUnreadPools = {
  userId: string;
  /** Number of unread rooms by pool id. */
  unreadPools: Readonly<Record<string, number>>;
  updatedAt: Date;
};

export const isUserSuperadmin = (user?: Pick<CurrentUser, 'superRole'>): boolean => user?.superRole === 'administrator';
