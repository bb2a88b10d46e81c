/*
 * Builds rooms and room cards from fixed defaults, which a test overrides through `more`. Both
 * card makers start from the same common part and add the fields of their own type. A room and a
 * card made with the same id agree in pool, title, emoji and last event.
 */
import type { Room } from '../../domain/room';
import type { MemberRoomCard, PoolRoomCard } from '../roomCard/types';

/** Makers for tests. */

const at = new Date('2026-03-02T08:00:00Z');

/**
 * `more` is spread last and not merged deeply: passing `members` replaces ann and bob instead of
 * adding to them.
 */
export const makeRoom = (id: string, more: Partial<Room> = {}): Room => ({
  id,
  poolId: 'site',
  type: 'default',
  visibility: 'private',
  creatorUserId: 'ann',
  emoji: '🧱',
  members: { ann: {}, bob: {} },
  isArchivedForAll: false,
  record: { id, type: 'default', schemaId: 'rooms', properties: { title: { columnType: 'shortText', value: id } } },
  createdAt: at,
  updatedAt: at,
  lastEventAt: at,
  ...more,
});

const common = (roomId: string) => ({
  id: roomId,
  roomId,
  poolId: 'site',
  title: roomId,
  emoji: '🧱',
  labelIds: [],
  visibility: 'private' as const,
  properties: { title: { columnType: 'shortText' as const, value: roomId } },
  lastEventAt: at,
  roomCreatedAt: at,
  roomCreatedBy: 'ann',
  isEveryoneRoom: false,
  archived: false,
  isArchivedForAll: false,
});

export const makeMemberCard = (roomId: string, more: Partial<MemberRoomCard> = {}): MemberRoomCard => ({
  ...common(roomId),
  type: 'member',
  userId: 'ann',
  isArchivedForUser: false,
  unread: false,
  notificationSource: 'inherit',
  pinned: false,
  ...more,
});

/**
 * This 'pool' replaces the 'private' of the common part.
 */
export const makePoolCard = (roomId: string, more: Partial<PoolRoomCard> = {}): PoolRoomCard => ({
  ...common(roomId),
  type: 'pool',
  pinned: false,
  visibility: 'pool',
  ...more,
});
