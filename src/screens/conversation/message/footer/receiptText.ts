/*
 * Turns the members' reading times into a receipt and its words. The steps feed each other: the
 * readers give the receipt, and both give the text.
 */
import type { TFunction } from 'i18next';
import type { Message, UserMessage } from 'shared/core/domain/message';
import type { RoomMember } from 'shared/core/domain/room';
import { MessageTypes } from 'shared/core/modules/message';

const { ReceiptStatus } = MessageTypes;

/** More names would not fit beside the others. */
const SHOWN_NAMES = 2;

/** Those who have read up to the message, or further, without the user. */
export const findReaders = (members: readonly RoomMember[], { createdAt }: Message, userId?: string): RoomMember[] =>
  members.filter(
    (member) =>
      member.userId !== userId &&
      member.lastReadMessageCreatedAt !== undefined &&
      member.lastReadMessageCreatedAt >= createdAt,
  );

export function computeReceipt(
  members: readonly RoomMember[],
  readers: readonly RoomMember[],
  userId?: string,
): MessageTypes.ReceiptStatus {
  // Has to come first: in a room without others, 0 < 0 is false and would pass for read by all.
  if (readers.length === 0) return ReceiptStatus.NONE;
  // Somebody from the support reads along without being a member.
  const others = members.filter((member) => member.userId !== userId);
  // With me, ann and ben in the room and ann as the reader, 1 < 2 gives SOME.
  return readers.length < others.length ? ReceiptStatus.SOME : ReceiptStatus.ALL;
}

export function computedReceiptText(
  t: TFunction,
  receipt: MessageTypes.ReceiptStatus,
  message: UserMessage,
  readers: readonly RoomMember[],
  nameUser: (userId: string) => string,
): string {
  if (receipt === ReceiptStatus.ALL) return t('readByAll');
  if (receipt === ReceiptStatus.NONE) return t(message.sendingStatus === 'sending' ? 'sending' : 'sent');
  // When somebody other than the sender looks, the sender is among the readers and mustn't be
  // named as one.
  const named = readers.filter(({ userId }) => userId !== message.senderId);
  const names = named.slice(0, SHOWN_NAMES).map(({ userId }) => nameUser(userId));
  // Five readers leave 5 - 2 = 3, shown as "+3"; two or fewer give zero or less, and nothing is
  // added.
  const others = named.length - SHOWN_NAMES;
  return `${t('readBy')} ${names.join(', ')} ${others > 0 ? ` +${others}` : ''}`;
}
