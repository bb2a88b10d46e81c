import type { PermissionStatus, PermissionType } from './permissions';

type PermissionRequester = {
  /** Explains the permission, asks the phone for it and resolves with the outcome. `from` tells the analytics who asked. */
  request(type: PermissionType, from: string): Promise<PermissionStatus | undefined>;
};

/**
 * Asks for a permission from code that has no screen. The interface puts its own `request` here once there is one to
 * explain things on; until then a request does nothing.
 */
export const globalPermissionRequester: PermissionRequester = { request: async () => undefined };
