export { and, getRoomPermissions, granted } from './granted';
export { access, defaultRolesGrants, type Permission, type RoleGrants } from './grants';
export { checkGuard, type GuardName, type GuardSubject, Guards, getGuard } from './guards';
export { MessageGuards } from './messageGuards';
export { ModularFolderGuards } from './modularFolderGuards';
export { getRoleTranslation } from './roleTranslation';
export type * from './types';
