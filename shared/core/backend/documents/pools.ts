/*
 * Reads and follows pools and what belongs to them, such as forms, map overlays and companies. Raw
 * documents mostly pass through a normaliser before a callback or caller sees them. The
 * subscriptions return a function that ends them, while the one-time reads return promises.
 * Failures are treated differently: `getPool` and `getPoolByName` report them and answer
 * undefined, whereas `getPools` lets them reach its caller.
 */
import { documentId, type ReadSource } from 'platform/documents';
import type { AiDirectoryCategory, Company, KizeoForm, MapOverlay, Pool, PoolAdmin } from '../../domain/pool';
import { errorReporting } from '../../runtime/errorReporting';
import {
  normalizeCompanies,
  normalizeCompany,
  normalizeFirestoreForms,
  normalizeMapOverlays,
  normalizePool,
  normalizePoolAdmin,
} from '../normalisers/pools';
import { readSnapshots } from '../normalisers/reading';
import type { RawDaxiumLinkDetails, RawIdentityProvider } from '../raw';
import { type CollectionDocument, getFirestoreCollection, readDocument, readQuery, where, withIds } from './database';
import { onSnapshotDoc, onSnapshotQuery, whenExists } from './onSnapshot';

/** The database takes no more ids in one query. */
const IDS_PER_QUERY = 10;

/**
 * Undefined both for no document, as when a query found none, and for a document without data.
 */
function toPool(document: CollectionDocument<'pools'> | undefined): Pool | undefined {
  const data = document?.data();
  return document && data && normalizePool(document.id, data);
}

/**
 * Takes at most `IDS_PER_QUERY` ids. `getPools` does the splitting.
 */
async function getPoolGroup(poolIds: readonly string[], source?: ReadSource): Promise<Pool[]> {
  const { docs } = await readQuery(where('pools', {}, { field: documentId, operator: 'in', value: poolIds }), source);
  return readSnapshots(docs, normalizePool);
}

export const poolDocuments = {
  // A pool that doesn't exist causes no call, because `whenExists` drops documents without data.
  subscribeToPool: (poolId: string, callback: (pool: Pool) => void) =>
    onSnapshotDoc(
      'subscribeToPool',
      { collection: 'pools', id: poolId, isForFirstScreen: true },
      whenExists((data) => callback(normalizePool(data.id, data))),
    ),

  subscribeToPoolAdmin: (poolId: string, callback: (poolAdmin: PoolAdmin) => void) =>
    onSnapshotDoc('subscribeToPoolAdmin', { collection: `pools/${poolId}/poolPrivate`, id: 'admin' }, (document) => {
      const data = document.data();
      // Without an admin document the callback still gets an object, with `poolId` alone, so a
      // listener isn't left waiting.
      callback(data ? normalizePoolAdmin(poolId, data) : { poolId });
    }),

  // Undefined means either that the pool is missing or that reading failed. Only the second is
  // reported.
  async getPool(poolId: string): Promise<Pool | undefined> {
    try {
      return toPool(await readDocument({ collection: 'pools', id: poolId }));
    } catch (error) {
      errorReporting.reportError(error, `get pool doc poolId==${poolId}`);
      return undefined;
    }
  },

  /** Pools that don't exist are missing from the answer. */
  async getPools(poolIds: readonly string[], source?: ReadSource): Promise<Pool[]> {
    // For 23 ids the length is ceil(2.3) = 3, and the slices are 0 to 10, 10 to 20 and 20 to 30,
    // the last of which ends at 23. Without ids there are no groups, hence no query and an empty
    // answer.
    const groups = Array.from({ length: Math.ceil(poolIds.length / IDS_PER_QUERY) }, (_, index) =>
      poolIds.slice(index * IDS_PER_QUERY, (index + 1) * IDS_PER_QUERY),
    );
    // The groups are read at the same time, and one that fails makes the whole call fail. Groups
    // keep the order of `poolIds`, but within a group the database decides, so callers should
    // match pools by id and not by position.
    return (await Promise.all(groups.map((group) => getPoolGroup(group, source)))).flat();
  },

  async getPoolByName(name: string): Promise<Pool | undefined> {
    try {
      const { docs } = await readQuery(where('pools', { name }));
      // No order is asked for, so if several pools share the name, the one that the database lists
      // first is taken.
      return toPool(docs[0]);
    } catch (error) {
      errorReporting.reportError(error, `get pool doc poolName==${name}`);
      return undefined;
    }
  },

  subscribeToKizeoForms: (poolId: string, callback: (forms: KizeoForm[]) => void) =>
    onSnapshotQuery('subscribeToForms', where('forms', { poolId, type: 'kizeo' }), ({ docs }) =>
      callback(normalizeFirestoreForms(docs)),
    ),

  /** Nothing where the pool isn't linked to that app. */
  subscribeToDaxiumLinkDetails: (poolId: string, callback: (details: RawDaxiumLinkDetails | undefined) => void) =>
    onSnapshotDoc('subscribeToDaxiumLinkDetails', { collection: 'daxiumLinkDetails-1n', id: poolId }, (document) =>
      callback(document.data()),
    ),

  subscribeToMapOverlays: (poolId: string, callback: (overlays: MapOverlay[]) => void) =>
    onSnapshotQuery('subscribeToMapOverlays', where('mapOverlays-projection-38', { poolId }), ({ docs }) =>
      callback(normalizeMapOverlays(docs)),
    ),

  /** None where the pool has never had any. */
  subscribeToAiDirectoryCategories: (poolId: string, callback: (categories: readonly AiDirectoryCategory[]) => void) =>
    onSnapshotDoc(
      'subscribeToAiDirectoryCategories',
      { collection: 'poolAiDirectorySettings-projection-1n', id: poolId },
      (document) => callback(document.data()?.categories ?? []),
    ),

  // Providers are handed on as stored, without their document ids. In logs this subscription goes
  // by `getIdentityProviders`.
  subscribeToIdentityProviders: (callback: (providers: RawIdentityProvider[]) => void) =>
    onSnapshotQuery('getIdentityProviders', getFirestoreCollection('identityProviders'), ({ docs }) =>
      callback(readSnapshots(docs, (_, data) => data)),
    ),

  subscribeToCompany: (companyId: string, callback: (company: Company) => void) =>
    onSnapshotDoc(
      'subscribeToCompany',
      { collection: 'companies-projection-1n', id: companyId },
      whenExists((data) => callback(normalizeCompany(data))),
    ),

  // Unlike `subscribeToCompany`, which stays silent about a missing company, this calls back with
  // an empty list when there are none.
  subscribeToCompanies: (callback: (companies: Company[]) => void) =>
    onSnapshotQuery('subscribeToCompanies', getFirestoreCollection('companies-projection-1n'), ({ docs }) =>
      callback(normalizeCompanies(withIds(docs))),
    ),
};
