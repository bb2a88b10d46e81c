/*
 * Turns the pinned and the other rooms into one flat series of rows, with a band between them only
 * if both have rooms, and gives each row its key.
 */
import { MAX_ROOM_CARDS_PER_PAGE, type RoomCard, RoomCardUtils } from 'shared/core/modules/roomCard';

export type RoomListRow =
  | {
      readonly kind: 'room';
      readonly roomCard: RoomCard;
      readonly isLastOfSection: boolean;
      /** The list only keeps its first page up to date. */
      readonly isFollowedAlone: boolean;
    }
  /** Parts the pinned rooms from the others. */
  | { readonly kind: 'band' };

/**
 * Runs once per section, so the index starts at 0 again for the other rooms, and each section
 * counts its own first page.
 */
const toRows = (roomCards: readonly RoomCard[]): RoomListRow[] =>
  roomCards.map((roomCard, index) => ({
    kind: 'room',
    roomCard,
    isLastOfSection: index === roomCards.length - 1,
    isFollowedAlone: index >= MAX_ROOM_CARDS_PER_PAGE && RoomCardUtils.isMemberCard(roomCard),
  }));

export const buildRoomListRows = (pinned: readonly RoomCard[], others: readonly RoomCard[]): readonly RoomListRow[] => [
  ...toRows(pinned),
  ...(pinned.length > 0 && others.length > 0 ? [{ kind: 'band' } as const] : []),
  ...toRows(others),
];

/**
 * There is at most one band, so its kind will do as a key.
 */
export const getRowKey = (row: RoomListRow): string => (row.kind === 'room' ? row.roomCard.id : row.kind);
