/*
 * Follows the current members of pools, either by user or by pool. Both ways go through one
 * private `subscribe`, which builds the query, decides whether cached answers count and hands
 * normalized members to the callback. The caller owns the returned function and ends the
 * subscription with it.
 */
import type { PoolMember } from '../../domain/pool';
import { isNative } from '../../runtime/isNative';
import { normalizePoolMember } from '../normalisers/pools';
import { readSnapshots } from '../normalisers/reading';
import type { RawPoolMember } from '../raw';
import { type CollectionName, equalTo, getFirestoreCollection } from './database';
import { onSnapshotQuery } from './onSnapshot';

class FirestoreCollection<Name extends CollectionName> {
  constructor(readonly collectionName: Name) {}

  get collection() {
    return getFirestoreCollection(this.collectionName);
  }
}

type PoolMembersCallback = (members: PoolMember[]) => void;

class PoolMemberPreviewCollection extends FirestoreCollection<'poolMemberPreview-1n'> {
  /** One for each pool that the user is in. */
  memberships(userId: string, callback: PoolMembersCallback): () => void {
    return this.subscribe('memberships', { userId }, callback);
  }

  poolmembers(poolId: string, callback: PoolMembersCallback): () => void {
    // Where `isNative()` is false, a cached snapshot is passed over without a call, so that a
    // partial list isn't taken for the whole pool.
    return this.subscribe('poolmembers', { poolId }, callback, isNative());
  }

  private subscribe(
    label: string,
    who: Partial<RawPoolMember>,
    callback: PoolMembersCallback,
    acceptsCache = true,
  ): () => void {
    // `isCurrentMember` comes last, so `who` can't override it.
    const query = { ...this.collection, filters: equalTo({ ...who, isCurrentMember: true }) };
    return onSnapshotQuery(label, query, ({ docs, metadata }) => {
      if (acceptsCache || !metadata.fromCache) callback(readSnapshots(docs, (_, data) => normalizePoolMember(data)));
    });
  }
}

/** Who belongs to which pool, and what they may do there. */
export const FirestorePoolMemberPreview = new PoolMemberPreviewCollection('poolMemberPreview-1n');
