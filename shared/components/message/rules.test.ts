/*
 * Checks the rules for choosing, forwarding, attaching and dating messages against small made-up
 * messages. The table writes the possible uses of a message as one string, and the last test stops
 * the clock so that the names of days can be foretold.
 */
import 'fake-indexeddb/auto';
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { setMomentLocale } from 'shared/core/localisation/dateLocale';
import { i18nReady } from 'shared/core/localisation/i18n';
import { makeFileMessage, makeLog, makeMessage } from 'shared/core/modules/message/testMessages';
import { canMessageBeSelected, formatDate, isMessageAttached, isReplyOrForward } from './rules';

const deletedAt = new Date();
/**
 * It differs from the stored text only in its type and coordinates, so it's these that cost it
 * "attach".
 */
const place = {
  ...makeMessage(),
  type: 'geolocation' as const,
  geolocation: { coords: { latitude: 1, longitude: 2 } },
};

test.each([
  ['a stored text', makeMessage(), 'attach forward'],
  ['a photo that is still being sent', makeFileMessage('image', { sendingStatus: 'sending' }), 'forward'],
  ['a place', place, 'forward'],
  ['a deleted photo', makeFileMessage('image', { deletedAt }), ''],
  ['a log', makeLog(), ''],
])('%s can be chosen to "%s"', (_name, message, uses) => {
  // The expected strings follow the order of this array. "notDefined" is asked as well, so a row
  // fails if that ever becomes possible.
  const possible = (['notDefined', 'attach', 'forward'] as const).filter((type) => canMessageBeSelected(message, type));
  expect(possible.join(' ')).toBe(uses);
});

test('only words of somebody else are forwarded, and only flagged records hold a message', () => {
  // The sender is "ann" each time, so only `by` decides whether the words are her own.
  const forward = (by: string) => makeMessage({ senderId: 'ann', forwarded: { by, from: 'site' } });
  expect([forward('ann'), forward('ben'), makeMessage({ answerTo: 'first' })].map(isReplyOrForward)).toEqual([
    false,
    true,
    true,
  ]);
  const hold = (isFlagged: boolean) => makeMessage({ modularObjects: { defects: { isFlagged, modularFolders: {} } } });
  expect([hold(true), hold(false), makeMessage()].map(isMessageAttached)).toEqual([true, false, false]);
});

test('days near today are called by their names in the language of the reader', async () => {
  await i18nReady;
  dateFormatter.setLocale('es-ES');
  setMomentLocale('es-ES');
  // Months count from 0, so this is 4 March, half past midnight. 23:55 is then only 35 minutes ago
  // and must still be called yesterday.
  jest.useFakeTimers({ now: new Date(2026, 2, 4, 0, 30) });
  expect(formatDate(new Date(2026, 2, 4, 0, 5))).toBe('Hoy at 0:05');
  expect(formatDate(new Date(2026, 2, 3, 23, 55))).toBe('Ayer at 23:55');
  // Four days back, which is near enough for a weekday; 4 February below is 28 days back and gets
  // its date.
  expect(formatDate(new Date(2026, 1, 28, 8))).toBe('Sábado at 8:00');
  expect(formatDate(new Date(2026, 1, 4, 8))).toBe('04/02/2026 at 8:00');
  expect(formatDate(new Date(), false)).toBe('04/03/2026');
  jest.useRealTimers();
});
