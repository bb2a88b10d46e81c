import type { RawPool } from '../../backend/raw';

export const PoolRoleType = { AT_LEAST_STANDARD: 'internal', EXTERNAL: 'external' } as const;
export type PoolRoleType = (typeof PoolRoleType)[keyof typeof PoolRoleType];

/** A pool the user can switch to. With another role type it's another location. */
export type PoolLocation = { readonly poolId: string; readonly roleType: PoolRoleType };

export type Pool = {
  readonly id: string;
  readonly name: string;
  readonly creatorId: string;
  readonly logoDownloadUrl?: string;
  readonly companyId?: string;
  readonly aiDirectoryEnabled?: boolean;
  readonly currencyCode?: string;
  readonly external?: RawPool['external'];
  readonly poolLanguage?: string;
  readonly timeZone: string;
  readonly identityProviderId?: string;
  readonly identityProviderSubConfigId?: string;
  readonly companyInfos: { readonly size?: string; readonly industry?: string };
  readonly acquisitionInfos: { readonly source?: string };
};

export type UserUnreadPools = {
  readonly userId: string;
  /** Number of unread items by pool id. */
  readonly unreadPools: Readonly<Record<string, number>>;
  readonly updatedAt: Date;
};
