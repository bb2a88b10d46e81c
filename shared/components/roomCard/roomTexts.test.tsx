/*
 * Checks the short texts of a room's row: when something last happened, and what it was. Dates are
 * compared against a clock set by fake timers, so the results don't depend on the day of the run.
 * Descriptions are built from a member's card, the name of the room's creator and that of the
 * sender.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useMessageDate } from 'shared/components/message';
import type { LastMessage } from 'shared/core/domain/room';
import { COMING_USERNAME } from 'shared/core/domain/username';
import { setMomentLocale } from 'shared/core/localisation/dateLocale';
import { i18nReady } from 'shared/core/localisation/i18n';
import { makeMemberCard } from 'shared/core/modules/room/testRooms';
import { useHomeDateFormat } from './useHomeDateFormat';
import { useRoomDescription } from './useRoomDescription';

// Texts stay keys here: their tables don't load.
beforeAll(() => i18nReady);

/**
 * Without an offset the time is local, as are the days that the formats compare. The day must have
 * two digits, because it goes into the string unpadded.
 */
const at = (day: number, time: string) => new Date(`2026-03-${day}T${time}`);

// With the clock at noon on the 18th, midnight on the 11th still gets its weekday: the limit of
// seven days counts from the start of today, not from the present hour. One minute earlier gives
// the full date. A date in the future is neither today nor yesterday nor too old, so it falls
// through to the weekday.
test.each([
  ['today', at(18, '09:05'), '09:05'],
  ['just before midnight', at(17, '23:59'), 'yesterday'],
  ['six days ago', at(12, '12:00'), 'Jeudi'],
  ['early seven days ago', at(11, '00:00'), 'Mercredi'],
  ['eight days ago', at(10, '23:59'), '10/03/2026'],
  ['on a phone whose clock is late', at(19, '08:00'), 'Jeudi'],
])('what happened %s', async (_case, date, expected) => {
  setMomentLocale('fr-FR');
  // Must come before the hook renders, since it reads today's date then.
  jest.useFakeTimers({ now: at(18, '12:00') });
  const { result } = await renderHook(() => useHomeDateFormat(date));
  expect(result.current).toBe(expected);
  jest.useRealTimers();
});

// Nothing renders the hooks again from outside here. They have to notice the new day by
// themselves, in the list as well as in the conversation.
test('at midnight today becomes yesterday', async () => {
  jest.useFakeTimers({ now: at(18, '23:50') });
  const date = at(18, '23:40');
  const { result } = await renderHook(() => [useHomeDateFormat(date), useMessageDate(date)]);
  expect(result.current).toEqual(['23:40', 'Today at 23:40']);
  // Eleven minutes lead from 23:50 to 00:01. act lets the update that the timer causes reach the
  // hooks.
  await act(() => jest.advanceTimersByTimeAsync(11 * 60_000));
  expect(result.current).toEqual(['yesterday', 'Yesterday at 23:40']);
  jest.useRealTimers();
});

const tom = { username: 'Tom' };
/**
 * The result is merged into a card, so it replaces the last message and leaves the rest as it is.
 */
const message = (type: LastMessage['type'], text = 'Hello') => ({
  lastMessageInfo: { id: 'm1', senderId: 'tom', createdAt: at(18, '09:05'), type, text },
});

// A missing sender gets a substitute name, but one whose name is still coming gets none, so that
// no wrong name flashes up. A voice message without text keeps the blank behind its sign. Without
// any message the creator, Ann, is named rather than the sender.
test.each([
  ['a text', message('text'), tom, 'Tom: Hello'],
  ['a text of somebody unknown', message('text'), undefined, 'userNonRecognized: Hello'],
  ['a text of somebody whose name is on its way', message('text'), { username: COMING_USERNAME }, 'Hello'],
  ['a photo', message('image'), tom, '📷 Tom sentPhoto'],
  ['a video', message('video'), tom, '🎥 Tom sentVideo'],
  ['a document', message('document'), tom, '📃 Tom sentDocument'],
  ['a voice message', message('audio', ''), tom, 'Tom: 🎤 '],
  ['nothing yet', { title: 'Site' }, tom, '✍️ Ann createdTheTicket Site'],
  ['nothing yet, where everybody is', { isEveryoneRoom: true }, tom, 'everyoneRoomFirstMessagePreview'],
])('a room with %s', async (_case, more, sender, expected) => {
  const roomCard = makeMemberCard('site', more);
  const { result } = await renderHook(() => useRoomDescription(roomCard, { username: 'Ann' }, sender));
  expect(result.current).toBe(expected);
});
