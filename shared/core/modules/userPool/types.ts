import type { UserPool } from '../../domain/user';

/** The signed-in user's own settings, by pool id. */
export type UserPoolState = Readonly<Record<string, UserPool>>;

/** The part of the store's state that this domain's selectors read. */
export type UserPoolSlice = { userPool: UserPoolState };
