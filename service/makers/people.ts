import type { RawPoolRole, RawRoleId } from 'shared/core/backend/raw';
import { poolMemberId } from '../access/documentIds';
import { roomColumns as defaultRoomColumns, rootSection, type SchemaElement } from './schemaElements';
import type { Made, Workshop } from './workshop';

const roleIds: Readonly<Record<RawPoolRole, readonly RawRoleId[]>> = {
  owner: ['own'],
  administrator: ['adm'],
  standard: ['std', 'room'],
  external: ['ext'],
};

type PoolInput = Partial<Made<'pools'>> & {
  roomColumns?: readonly SchemaElement[];
};

type UserInput = Partial<Omit<Made<'users'>, 'inPools'>> & {
  /** The person's role in each pool, by pool id. */
  pools?: Readonly<Record<string, RawPoolRole>>;
};

export function peopleMakers({ documents, createId, now }: Workshop) {
  return {
    /** A workspace with the schema that its rooms need. */
    makePool({
      id = createId('pool'),
      roomColumns = defaultRoomColumns(),
      ...given
    }: PoolInput = {}): Made<'pools'> & { roomSchemaId: string } {
      const pool = documents.collection('pools').set(id, {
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
      const roomSchemaId = `${id}-rooms`;
      documents.collection('schemas-projection-48').set(roomSchemaId, {
        collection: 'room',
        poolId: id,
        name: 'Conversations',
        roomCardDisplayColumns: ['status', 'labels', 'responsible'],
        rootSection: rootSection(roomColumns),
        updatedAt: now(),
      });
      return { id, ...pool.fields, roomSchemaId };
    },

    /** A person with the memberships, past the welcome questions. */
    makeUser({ id = createId('user'), pools = {}, ...given }: UserInput = {}): Made<'users'> {
      const joinedAt = given.createdAt ?? now();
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
        const memberId = poolMemberId(poolId, id);
        documents.collection('poolMemberPreview-1n').set(memberId, {
          id: memberId,
          poolId,
          userId: id,
          isCurrentMember: true,
          roles: roleIds[role],
          updatedAt: joinedAt,
        });
        documents.collection('userPoolsProjection').set(memberId, {
          userId: id,
          poolId,
          allowedNotificationSource: 'all',
        });
      }
      return { id, ...user.fields };
    },
  };
}
