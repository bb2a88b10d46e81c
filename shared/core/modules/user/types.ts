import type { CurrentUser, User, UserOnboardingState } from '../../domain/user';

/** Who is signed in, as the authentication service says. */
export type UserAuth = { readonly uid: string; readonly email: string | null; readonly phoneNumber: string | null };

export type AuthState = 'loading' | 'signedIn' | 'signedOut';

/** By user id. */
export type Users = Readonly<Record<string, User>>;

export type UserState = {
  authState: AuthState;
  userAuth?: UserAuth;
  currentUser?: CurrentUser;
  /** Everybody met since the sign-in. */
  users: Users;
  /** The users of each pool, by its id. */
  poolUsers: Readonly<Record<string, Users>>;
  /** Those of the current pool are not there yet. */
  isLoadingPoolUsers: boolean;
  /** People of no pool whom the back end was asked for: they are on their way, or nobody that it shows. */
  strangers?: Readonly<Record<string, 'coming' | 'unknown'>>;
  /** Blocked on this device. */
  blockedUserIds: Readonly<Record<string, true>>;
  /** `fetched` says whether the back end knows anything of it. */
  onboarding?: { readonly fetched: boolean; readonly state: UserOnboardingState };
  /** The user has just created a workspace. */
  mayShowHomeEmptyState: boolean;
};

/** The part of the store's state that this domain's selectors read. */
export type UserSlice = { user: UserState };
