/*
 * Checks the receipt's words by running readers, receipt and text one after the other, as the hook
 * does. The first import puts an IndexedDB in place before the modules after it load.
 */
import 'fake-indexeddb/auto';
import type { TFunction } from 'i18next';
import { makeMessage } from 'shared/core/modules/message/testMessages';
import { computedReceiptText, computeReceipt, findReaders } from './receiptText';

const message = makeMessage({ senderId: 'me' });
/**
 * One millisecond is enough to count as unread, while an equal time counts as read.
 */
const before = new Date(message.createdAt.getTime() - 1);
/**
 * Hands back the key, so the expected texts hold keys instead of translations.
 */
const t = ((key: string) => key) as TFunction;

/** A "+" marks who has read exactly up to the message. */
const say = (people: string, userId: string) => {
  const members = people.split(' ').map((person) => ({
    userId: person.replace('+', ''),
    roomId: 'site',
    lastReadMessageCreatedAt: person.includes('+') ? message.createdAt : before,
  }));
  const readers = findReaders(members, message, userId);
  return computedReceiptText(t, computeReceipt(members, readers, userId), message, readers, String);
};

test.each([
  ['me+', 'sent'],
  ['me+ ann ben', 'sent'],
  ['me+ ann+ ben', 'readBy ann '],
  ['me+ ann ben+ cem+', 'readBy ben, cem '],
  ['me+ ann+ ben+ cem+ dan+ eva+ fay', 'readBy ann, ben  +3'],
  ['me+ ann+ gone+', 'readByAll'],
])('of %s the sender learns "%s"', (people, text) => {
  expect(say(people, 'me')).toBe(text);
});

test('somebody who reads along without being in the room is not told that everybody has read', () => {
  // Of three others two have read, the sender among them, who is then left out of the names.
  expect(say('me+ ann+ ben', 'support')).toBe('readBy ann ');
});
