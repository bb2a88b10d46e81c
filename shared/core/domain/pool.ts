import type { FileReference } from './attachment';
import { UserPoolRole } from './roles';

/** A workspace. */
export type Pool = {
  id: string;
  name: string;
  creatorId: string;
  logoDownloadUrl?: string;
  companyId?: string;
  aiDirectoryEnabled?: boolean;
  /** ISO 4217. Without one the pool counts in euros. */
  currencyCode?: string;
  external?: { microsoftStorage?: { isSynchronized?: boolean } };
  /** Such as "fr-FR". */
  poolLanguage?: string;
  timeZone: string;
  /** The pool's single sign-on. */
  identityProviderId?: string;
  identityProviderSubConfigId?: string;
  companyInfos: { size?: string; industry?: string };
  acquisitionInfos: { source?: string };
};

/** The last failure of a copy to SharePoint. */
export type ErrorInfo = { lastMessage: string; lastFailedAt: Date; firstFailedAt: Date };

/** The folders that a new room begins with. */
export type DefaultDirectoryTree = {
  /** Made from the places in the tree: "0", "0-0", "0-1", "1". */
  id: string;
  name: string;
  directories?: DefaultDirectoryTree;
}[];

/** What only the pool's administrators see. */
export type PoolAdmin = {
  poolId: string;
  microsoftStoragePoolSync?: { url: string; synchronizedAt?: Date; error?: ErrorInfo };
  inboundEmails?: unknown;
  /** Absent while the pool has no such document. */
  defaultDirectoryTree?: DefaultDirectoryTree;
};

/** Owner, administrator, standard member, manager of rooms, external guest. */
export type RoleId = 'own' | 'adm' | 'std' | 'room' | 'ext';

/** The highest of the roles. A manager of rooms is otherwise a guest. */
export function roleIdsToGrade(roles?: readonly RoleId[] | null): UserPoolRole {
  if (roles?.includes('own')) return UserPoolRole.OWNER;
  if (roles?.includes('adm')) return UserPoolRole.ADMIN;
  return roles?.includes('std') ? UserPoolRole.STANDARD : UserPoolRole.EXTERNAL;
}

export type PoolMember = {
  /** The pool's id and the user's, joined with "@". */
  id: string;
  poolId: string;
  userId: string;
  /** False once the user has left or was removed. */
  isCurrentMember: boolean;
  roles?: readonly RoleId[];
  /** What the roles amount to. */
  grade: UserPoolRole;
  updatedAt: Date;
};

/** A name that the pool suggests for folders. */
export type AiDirectoryCategory = { id: string; name: string };

export type Company = { id: string; name: string; color: string };

/** A form of the outside app Kizeo Forms, linked to a pool. */
export type KizeoForm = { id: string; type: 'kizeo'; name: string; kizeoFormId: string; exports?: unknown };

/** A drawing laid over the maps of a pool. */
export type MapOverlay = { id: string; poolId: string; name: string; file: FileReference; updatedAt: Date };

const timeZones = new Map([
  ['fr-FR', 'Europe/Paris'],
  ['en-GB', 'Europe/London'],
  ['en-US', 'America/New_York'],
  ['it-IT', 'Europe/Rome'],
  ['de-DE', 'Europe/Berlin'],
  ['es-ES', 'Europe/Madrid'],
]);

export const getDefaultTimeZoneForLanguage = (language = ''): string => timeZones.get(language) ?? 'Europe/Paris';
