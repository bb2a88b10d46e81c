/*
 * Writes workspaces and people together with the documents that belong beside them. A pool gets
 * its add-ons, private settings and a schema for rooms; a person gets onboarding, unread state and
 * a membership in each pool named. Make the pools first if the memberships are to refer to
 * something stored.
 */
import type { RawPoolRole, RawRoleId } from 'shared/core/backend/raw';
import { readLanguage } from '../language';
import { addToPool } from '../projections/memberships';
import { roomColumns } from './roomColumns';
import { rootSection } from './schemaElements';
import type { Made, Workshop } from './workshop';

/**
 * One role can stand for several ids: a standard member gets both "std" and "room".
 */
const roleIds: Readonly<Record<RawPoolRole, readonly RawRoleId[]>> = {
  owner: ['own'],
  administrator: ['adm'],
  standard: ['std', 'room'],
  external: ['ext'],
};

/**
 * The field inPools can't be given, because it's derived from pools and has to agree with the
 * memberships.
 */
type UserInput = Partial<Omit<Made<'users'>, 'inPools'>> & {
  /** The person's role in each pool, by pool id. */
  pools?: Readonly<Record<string, RawPoolRole>>;
};

export function peopleMakers({ documents, createId, now }: Workshop) {
  return {
    /** A workspace with the schema that its rooms need. */
    makePool({
      id = createId('pool'),
      ...given
    }: Partial<Made<'pools'>> = {}): Made<'pools'> & { roomSchemaId: string } {
      const { fields: pool } = documents.collection('pools').set(id, {
        name: `Pool ${id}`,
        creatorId: 'user-1',
        language: 'en-GB',
        timeZone: 'Europe/Paris',
        currencyCode: 'EUR',
        companyInfos: { size: '5-20', industry: 'construction' },
        acquisitionInfos: { source: 'wordOfMouth' },
        ...given,
      });
      documents.collection('pool-addons-1n').set(id, { planning: true });
      documents.collection(`pools/${id}/poolPrivate`).set('admin', { defaultDirectoryTree: [] });
      // Derived from the pool's id, so "pool-1" has the schema "pool-1-rooms". It's also returned,
      // so that callers needn't build it themselves.
      const roomSchemaId = `${id}-rooms`;
      // The column names follow the language of the stored pool, including one that was given:
      // "en-GB" is read as "en".
      documents.collection('schemas-projection-48').set(roomSchemaId, {
        collection: 'room',
        poolId: id,
        name: 'Conversations',
        roomCardDisplayColumns: ['status', 'labels', 'responsible'],
        rootSection: rootSection(roomColumns(readLanguage(pool.language))),
        updatedAt: now(),
      });
      return { id, ...pool, roomSchemaId };
    },

    /** A person with the memberships, past the welcome questions. */
    makeUser({ id = createId('user'), pools = {}, ...given }: UserInput = {}): Made<'users'> {
      // One date serves for the account, its memberships and its unread state.
      const joinedAt = given.createdAt ?? now();
      // Built from the same defaults as the names below: only the first name "Ann" for "user-2"
      // gives "Ann user-2". A username that is given still wins.
      const username = [given.firstName ?? 'Sam', given.lastName ?? id].join(' ');
      const user = documents.collection('users').set(id, {
        firstName: 'Sam',
        lastName: id,
        username,
        usernameColor: '#2C72A5',
        job: 'siteSupervisor',
        createdAt: joinedAt,
        ...given,
        inPools: Object.fromEntries(Object.entries(pools).map(([poolId, role]) => [poolId, { role, joinedAt }])),
      });
      documents.collection('onboarding').set(id, {
        shouldShowConversationOnboarding: false,
        shouldShowPoolOnboarding: false,
      });
      documents.collection('userUnreadPools').set(id, { userId: id, unreadPools: {}, updatedAt: joinedAt });
      for (const [poolId, role] of Object.entries(pools)) {
        addToPool(documents, poolId, id, roleIds[role], joinedAt);
      }
      return { id, ...user.fields };
    },
  };
}
