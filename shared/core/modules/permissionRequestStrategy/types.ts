export type PermissionRequestStrategyState = {
  /** Whose session this process has counted. Never stored, so that each process counts as one session. */
  currentSessionUserId?: string;
  numberOfSessions: number;
  numberOfSentInvites: number;
  numberOfSentMessages: number;
};

/** The part of the store's state that this domain's selectors read. */
export type PermissionRequestStrategySlice = { permissionRequestStrategy: PermissionRequestStrategyState };
