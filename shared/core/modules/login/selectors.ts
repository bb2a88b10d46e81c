/*
 * Reads the last sign-in hint and the pending code from the store.
 */
import type { LoginState } from './types';

export const selectLastLoginInfos = ({ login }: { login: LoginState }) => login.lastLoginInfos;

export const selectSentCode = ({ login }: { login: LoginState }) => login.sentCode;
