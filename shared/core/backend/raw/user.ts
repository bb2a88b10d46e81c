import type { RawNotificationSource } from './room';
import type { RawTimestamp } from './value';

export type RawPoolRole = 'external' | 'standard' | 'administrator' | 'owner';

export type RawUserPoolInfo = { role?: RawPoolRole; joinedAt?: RawTimestamp };

/** Colleagues read this document too: no address and no phone number is in it. */
export type RawUser = {
  username?: string;
  firstName?: string;
  lastName?: string;
  usernameColor?: string;
  /** By pool id. */
  inPools?: Readonly<Record<string, RawUserPoolInfo>>;
  /** "headOfCompany", "workSupervisor", "siteSupervisor", or "other:" and free words. */
  job?: string;
  isClonedFromDemo?: boolean;
  /** "administrator" may do everything everywhere. */
  superRole?: 'administrator';
  debug?: boolean;
  pranked?: boolean;
  createdAt: RawTimestamp;
};

/** What is still to be shown to a newcomer. Its id is the user's. */
export type RawOnboarding = { shouldShowConversationOnboarding?: boolean; shouldShowPoolOnboarding?: boolean };

/** Number of unread rooms by pool id. Its id is the user's. */
export type RawUserUnreadPools = {
  userId: string;
  unreadPools: Readonly<Record<string, number>>;
  updatedAt: RawTimestamp;
};

/** A user's own settings in a pool. Its id joins the pool's and the user's with "@". */
export type RawUserPool = { userId: string; poolId: string; allowedNotificationSource?: RawNotificationSource };
