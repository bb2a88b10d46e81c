/*
 * Gives the calls about accounts. Some are built straight from the call's name and take its
 * payload; others take plain arguments and wrap them into the payload object before they use the
 * callables built at the top.
 */
import { givesAnswer, givesNothing, givesResult } from './answers';

/**
 * Expects one of two fields: a text with "@" goes as `email`, so "+33612345678" goes as
 * `phoneNumber`.
 */
const getAuthenticationFlow = givesResult('getAuthenticationFlow');
const declarePasswordResetted = givesResult('declarePasswordResetted');
const setUserJob = givesNothing('setUserJob');
const superadminSetUserJob = givesNothing('superadminSetUserJob');

export const accountApi = {
  createUser: givesResult('createUser'),
  declarePasswordResetted: (email: string) => declarePasswordResetted({ email }),
  deleteMe: givesNothing('deleteMe'),
  /** Takes an e-mail address or a phone number. */
  getAuthenticationFlow: (identifier: string) =>
    getAuthenticationFlow(identifier.includes('@') ? { email: identifier } : { phoneNumber: identifier }),
  getUserContactInfo: givesResult('getUserContactInfos'),
  identifyUser: givesAnswer('identifyUser'),
  refreshSsoConnection: givesResult('refreshSsoConnection'),
  setOwnMail: givesResult('setOwnMail'),
  setUserJob: (job: string) => setUserJob({ job }),
  superadminSetUserJob: (userId: string, job: string) => superadminSetUserJob({ userId, job }),
};
