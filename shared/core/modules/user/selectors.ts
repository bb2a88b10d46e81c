import type { UserSlice } from './types';

export const selectAuthState = ({ user }: UserSlice) => user.authState;
export const selectCurrentUserAuth = ({ user }: UserSlice) => user.userAuth;
