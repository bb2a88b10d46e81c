import { createSlice, isAnyOf, type PayloadAction } from '@reduxjs/toolkit';
import { persistReducer } from '../../runtime/persistence';
import { UserActions } from '../user/actions';
import type { LoginInfos, LoginState, SentCode } from './types';

const initialState: LoginState = {};

/** Remembers across sign-outs how the user came in, and until then a code that is on its way. */
export const LoginSlice = createSlice({
  name: 'login',
  initialState,
  reducers: {
    /** The hint is kept once the sign-in has succeeded. */
    tryLoginHint(_state, _action: PayloadAction<LoginInfos>) {},
    saveLastCredentialHint(state, { payload }: PayloadAction<LoginInfos>) {
      state.lastLoginInfos = payload;
    },
    sentCode: {
      prepare: (code: Omit<SentCode, 'sentAt'>) => ({ payload: { ...code, sentAt: Date.now() } }),
      reducer(state, { payload }: PayloadAction<SentCode>) {
        state.sentCode = payload;
      },
    },
  },
  extraReducers: (builder) => {
    // Somebody is in, or has left the screen that asks for the code.
    builder.addMatcher(isAnyOf(UserActions.userConnectedToFirebase, UserActions.disconnectUserCommand), (state) => {
      state.sentCode = undefined;
    });
  },
});

export const LoginActions = LoginSlice.actions;

export const loginReducer = persistReducer({ key: 'login', version: 0 }, LoginSlice.reducer);
