import type { RawSyncError } from './room';
import type { RawFile, RawOpaque, RawTimestamp } from './value';

export type RawPool = {
  name: string;
  creatorId: string;
  logoDownloadUrl?: string;
  companyId?: string;
  aiDirectoryEnabled?: boolean;
  /** ISO 4217. */
  currencyCode?: string;
  external?: { microsoftStorage?: { isSynchronized?: boolean } };
  /** One of the app's languages, such as "fr-FR". */
  language?: string;
  timeZone?: string;
  identityProviderId?: string;
  identityProviderSubConfigId?: string;
  companyInfos?: { size?: string; industry?: string };
  acquisitionInfos?: { source?: string };
};

export type RawDefaultDirectory = { name: string; directories?: readonly RawDefaultDirectory[] };

/** What only the pool's administrators read. */
export type RawPoolAdmin = {
  microsoftStoragePoolSync?: { url: string; synchronizedAt?: RawTimestamp; error?: RawSyncError };
  inboundEmails?: RawOpaque;
  /** The folders that a new room begins with. */
  defaultDirectoryTree?: readonly RawDefaultDirectory[];
};

/** Owner, administrator, standard member, manager of rooms, external guest. */
export type RawRoleId = 'own' | 'adm' | 'std' | 'room' | 'ext';

/** A person's membership of a pool. It stays, no longer current, when the person leaves. */
export type RawPoolMember = {
  /** The document's own id: the pool's and the user's joined with "@". */
  id: string;
  poolId: string;
  userId: string;
  isCurrentMember: boolean;
  roles?: readonly RawRoleId[];
  updatedAt: RawTimestamp;
};

export type RawPoolAddons = { planning?: boolean };

export type RawMapOverlay = { poolId: string; name: string; file: RawFile; updatedAt: RawTimestamp };

/** A form of an outside app, linked to the pool. */
export type RawForm = {
  poolId: string;
  type: 'kizeo';
  name: string;
  kizeo: { formId: string; exports?: RawOpaque };
};

/** Its id is the pool's. Between the first and the second "@" of a form's id stands its id in the outside app. */
export type RawDaxiumLinkDetails = { forms?: readonly { id: string; name: string }[] };

/** Names suggested for a room's folders. Its id is the pool's. */
export type RawAiDirectorySettings = { categories?: readonly { id: string; name: string }[] };

export type RawCompany = { name: string; color: string };

export type RawIdentityProvider = {
  /** Begins with "oidc.". */
  id: string;
  name: string;
  skippable?: boolean;
  offlineAccess?: boolean;
  helpText?: string;
};
