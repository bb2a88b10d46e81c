import type { RawIdentityProvider } from '../pool';
import type { NoPayload } from './value';

export type RawAuthenticationFlow = {
  /** False without an account. */
  user: false | { shouldResetPassword: boolean };
  provider?: false | RawIdentityProvider;
  /** Whether the account can already sign in through the provider. */
  linked: boolean;
};

export type RawUserContactInfo = {
  userId: string;
  username: string;
  firstName: string;
  lastName: string;
  email?: string;
  phone?: string;
};

export type AccountCalls = {
  createUser: { payload: { firstName: string; lastName: string }; answer: undefined };
  declarePasswordResetted: { payload: { email: string }; answer: undefined };
  deleteMe: { payload: NoPayload; answer: undefined };
  /** Also asked by people who aren't signed in. */
  getAuthenticationFlow: { payload: { email: string } | { phoneNumber: string }; answer: RawAuthenticationFlow };
  getUserContactInfos: { payload: { userId: string; poolId: string }; answer: RawUserContactInfo };
  identifyUser: { payload: NoPayload; answer: undefined };
  refreshSsoConnection: { payload: NoPayload; answer: { shouldLogout: boolean } };
  /** The answered token signs in the same account, which then carries the address. */
  setOwnMail: { payload: { mail: string }; answer: { newAuthToken: string } };
  setUserJob: { payload: { job: string }; answer: undefined };
  superadminSetUserJob: { payload: { userId: string; job: string }; answer: undefined };
};
