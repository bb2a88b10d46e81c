import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { persistReducer } from '../../runtime/persistence';
import type { LoginInfos, LoginState } from './types';

const initialState: LoginState = {};

/** Remembers across sign-outs how the user came in. */
export const LoginSlice = createSlice({
  name: 'login',
  initialState,
  reducers: {
    /** The hint is kept once the sign-in has succeeded. */
    tryLoginHint(_state, _action: PayloadAction<LoginInfos>) {},
    saveLastCredentialHint(state, { payload }: PayloadAction<LoginInfos>) {
      state.lastLoginInfos = payload;
    },
  },
});

export const LoginActions = LoginSlice.actions;

export const loginReducer = persistReducer({ key: 'login', version: 0 }, LoginSlice.reducer);
