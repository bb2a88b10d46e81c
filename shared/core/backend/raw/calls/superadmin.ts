type Tool = { payload: Readonly<Record<string, unknown>>; answer: unknown };

/** Tools of the support team. What they take and give is between their callers and the hosted back end. */
export type SuperadminCalls = {
  'superadmin-addMemberToPool': Tool;
  'superadmin-createPool': Tool;
  'superadmin-getPoolMembers': Tool;
  'superadmin-importRooms': Tool;
  'superadmin-importUsers': Tool;
  'superadmin-migrateUserRooms': Tool;
  'superadmin-searchPoolName': Tool;
};
