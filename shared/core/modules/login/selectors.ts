import type { LoginState } from './types';

export const selectLastLoginInfos = ({ login }: { login: LoginState }) => login.lastLoginInfos;
