/*
 * Converts pools and what belongs to them: settings for administrators, companies, forms, map
 * overlays and members. Lists go through the tolerant readers, so one bad entry is left out alone,
 * while the functions for a single document let errors reach their caller. Times that must exist
 * are parsed directly, and those that may be missing stay undefined.
 */
import {
  type Company,
  type DefaultDirectoryTree,
  type ErrorInfo,
  getDefaultTimeZoneForLanguage,
  type KizeoForm,
  type MapOverlay,
  type Pool,
  type PoolAdmin,
  type PoolMember,
  roleIdsToGrade,
} from '../../domain/pool';
import { parseDate } from '../../runtime/helpers';
import { prepareDownloadUrl } from '../downloadUrls';
import type {
  RawCompany,
  RawDefaultDirectory,
  RawForm,
  RawMapOverlay,
  RawMicrosoftStorage,
  RawPool,
  RawPoolAdmin,
  RawPoolMember,
  RawSyncError,
} from '../raw';
import { normalizeFileReference } from './attachments';
import { type Identified, readList, readOptionalDate, readSnapshots, type Snapshot } from './reading';

/**
 * The two kinds of fallback differ on purpose: `??` keeps an empty time zone as a value, while
 * `||` turns empty identity provider ids into undefined. A pool with language `pt-PT` and a null
 * time zone gets `Europe/Paris`. The nested infos always exist in the result, even if their fields
 * are undefined.
 */
export const normalizePool = (id: string, data: RawPool): Pool => ({
  id,
  name: data.name,
  creatorId: data.creatorId,
  logoDownloadUrl: prepareDownloadUrl(data.logoDownloadUrl),
  companyId: data.companyId,
  aiDirectoryEnabled: data.aiDirectoryEnabled,
  currencyCode: data.currencyCode,
  external: data.external,
  poolLanguage: data.language,
  timeZone: data.timeZone ?? getDefaultTimeZoneForLanguage(data.language),
  identityProviderId: data.identityProviderId || undefined,
  identityProviderSubConfigId: data.identityProviderSubConfigId || undefined,
  companyInfos: { size: data.companyInfos?.size, industry: data.companyInfos?.industry },
  acquisitionInfos: { source: data.acquisitionInfos?.source },
});

/**
 * Null and undefined both mean that there is no error, and come out as undefined.
 */
export const normalizeErrorInfo = (error?: RawSyncError | null): ErrorInfo | undefined =>
  error
    ? {
        lastMessage: error.lastMessage,
        lastFailedAt: parseDate(error.lastFailedAt),
        firstFailedAt: parseDate(error.firstFailedAt),
      }
    : undefined;

/** How a copy to SharePoint goes, of a room or of a whole pool. */
export const normalizeMicrosoftStorage = ({ url, synchronizedAt, error }: RawMicrosoftStorage) => ({
  url,
  synchronizedAt: readOptionalDate(synchronizedAt),
  error: normalizeErrorInfo(error),
});

/** The ids come from the places in the tree; `prefix` is what those of this branch begin with. */
export const normalizeDefaultDirectoryTree = (
  directories: readonly RawDefaultDirectory[],
  prefix = '',
): DefaultDirectoryTree =>
  readList(directories, ({ name, directories: children }, position) => {
    // `position` counts the stored entries, including those left out, so an unreadable directory
    // leaves a gap and doesn't shift its siblings' ids. The third child of the first directory
    // gets `0-` as its prefix and `0-2` as its id.
    const id = `${prefix}${position}`;
    // A directory without children keeps `directories` undefined, where an empty list stays an
    // empty list.
    return { id, name, directories: children && normalizeDefaultDirectoryTree(children, `${id}-`) };
  });

/**
 * A pool without a stored tree gets an empty one. The storage is converted only if there is one,
 * since its normaliser destructures what it is given.
 */
export const normalizePoolAdmin = (poolId: string, data: RawPoolAdmin): PoolAdmin => ({
  poolId,
  microsoftStoragePoolSync: data.microsoftStoragePoolSync && normalizeMicrosoftStorage(data.microsoftStoragePoolSync),
  inboundEmails: data.inboundEmails,
  defaultDirectoryTree: normalizeDefaultDirectoryTree(data.defaultDirectoryTree ?? []),
});

export const normalizeCompany = ({ id, name, color }: Identified<RawCompany>): Company => ({ id, name, color });

export const normalizeCompanies = (records: readonly Identified<RawCompany>[]): Company[] =>
  readList(records, normalizeCompany);

/**
 * Forms of another type give undefined and vanish silently. One of the right type without its
 * `kizeo` object throws at `formId` and is dropped with a warning.
 */
export const normalizeFirestoreForms = (snapshots: readonly Snapshot<RawForm>[]): KizeoForm[] =>
  readSnapshots(snapshots, (id, { type, name, kizeo }) =>
    type === 'kizeo' ? { id, type, name, kizeoFormId: kizeo.formId, exports: kizeo.exports } : undefined,
  );

/**
 * The file is a required part: if reading its reference throws, the whole overlay is left out.
 */
export const normalizeMapOverlays = (snapshots: readonly Snapshot<RawMapOverlay>[]): MapOverlay[] =>
  readSnapshots(snapshots, (id, { poolId, name, file, updatedAt }) => ({
    id,
    poolId,
    name,
    file: normalizeFileReference(file),
    updatedAt: parseDate(updatedAt),
  }));

/** What else is stored is handed on as it is. */
export const normalizePoolMember = (data: RawPoolMember): PoolMember => ({
  ...data,
  grade: roleIdsToGrade(data.roles),
  updatedAt: parseDate(data.updatedAt),
});
