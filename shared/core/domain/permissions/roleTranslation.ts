import type { UserPoolRole } from '../roles';

/** What a role is called. Each role is the key of its text. */
export const getRoleTranslation = (translate: (key: UserPoolRole) => string, role: UserPoolRole): string =>
  translate(role);
