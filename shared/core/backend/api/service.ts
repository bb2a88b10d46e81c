/*
 * Asks for the limit version under an unprefixed name that client generations share.
 */
import { httpsCallableUnprefixed, type Payload } from '../callApi';

export const serviceApi = {
  getLimitVersion: async (payload: Payload<'versioncheck-getLimitVersion'>) =>
    (await httpsCallableUnprefixed('versioncheck-getLimitVersion')(payload)).data,
};
