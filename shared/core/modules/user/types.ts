import type { RawPoolRole } from '../../backend/raw';

/** Who is signed in, as the authentication service says. */
export type UserAuth = { readonly uid: string; readonly email: string | null; readonly phoneNumber: string | null };

export type AuthState = 'loading' | 'signedIn' | 'signedOut';

/** A user's membership of a pool. */
export type UserPoolInfo = { readonly role: RawPoolRole; readonly joinedAt: Date };

export type User = {
  readonly username?: string;
  readonly firstName?: string;
  readonly lastName?: string;
  readonly usernameColor?: string;
  /** By pool id. */
  readonly pools: Readonly<Record<string, UserPoolInfo>>;
  readonly job?: string;
  readonly isClonedFromDemo?: boolean;
};

export type CurrentUser = {
  readonly id: string;
  readonly username?: string;
  readonly firstName?: string;
  readonly lastName?: string;
  /** Absent while the user has no document. */
  readonly pools?: Readonly<Record<string, UserPoolInfo>>;
  readonly job?: string;
  readonly superRole?: 'administrator';
  readonly debug?: boolean;
  readonly pranked?: boolean;
  readonly createdAt: Date;
};

export type UserOnboardingState = {
  readonly shouldShowConversationOnboardingButton: boolean;
  readonly shouldShowPoolOnboarding: boolean;
};

export type UserState = {
  authState: AuthState;
  userAuth?: UserAuth;
  currentUser?: CurrentUser;
  /** Every user met since the sign-in. */
  users: Readonly<Record<string, User>>;
  poolUsers: Readonly<Record<string, Readonly<Record<string, User>>>>;
  isLoadingPoolUsers: boolean;
  /** Blocked on this device. */
  blockedUserIds: Readonly<Record<string, true>>;
  onboarding?: { readonly fetched: boolean; readonly state: UserOnboardingState };
  mayShowHomeEmptyState: boolean;
};

/** The part of the store's state that this domain's selectors read. */
export type UserSlice = { user: UserState };
