/*
 * Binds the superadmin calls, which travel under their names as written, without the version
 * prefix, and resolve with the bare data of the answer.
 */
import { type CallArguments, httpsCallableUnprefixed } from '../callApi';
import type { CallName } from '../raw/calls';

/**
 * `CallArguments` is an empty tuple for a call without payload, so the function built for it takes
 * no argument.
 */
const givesResult =
  <Name extends CallName>(name: Name) =>
  async (...payload: CallArguments<Name>) =>
    (await httpsCallableUnprefixed(name)(...payload)).data;

const definitivelyRemoveMessage = givesResult('superadmin-definitivelyRemoveMessage');
const importRooms = givesResult('superadmin-importRooms');

/** What superadmins can do in every pool. */
export const SuperadminApi = Object.freeze({
  // `force` is off unless the payload has it: the spread comes later and wins.
  importRoomsSuperAdmin: (payload: Parameters<typeof importRooms>[0]) => importRooms({ force: false, ...payload }),
  getPoolMembers: givesResult('superadmin-getPoolMembers'),
  importUsers: givesResult('superadmin-importUsers'),
  addMemberToPool: givesResult('superadmin-addMemberToPool'),
  migrateUserRooms: givesResult('superadmin-migrateUserRooms'),
  createPool: givesResult('superadmin-createPool'),
  /** Leaves no trace of it. */
  deleteMessage: (messageId: string) => definitivelyRemoveMessage({ messageId }),
  searchPoolName: givesResult('superadmin-searchPoolName'),
});
