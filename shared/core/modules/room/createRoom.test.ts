/*
 * Presses the button of one createRoomMaker again and again while the back end is played by a
 * mock. The variable attempts outlives the maker, as storage would outlive the app, and startApp
 * hands it to a new one. mockCards serves both as the list from the back end and as what is known
 * locally.
 */
import { createRoomMaker, type RoomAttempt } from './createRoom';

const mockCreate = jest.fn<Promise<string>, []>();
const mockRename = jest.fn();
const mockCards: { roomId: string; roomCreatedBy: string; title: string }[] = [];
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: 'ann' }) } }));
jest.mock('../../backend/untilAnswered', () => ({ untilAnswered: (ask: () => unknown) => ask() }));
jest.mock('../../backend/api', () => ({
  Api: {
    createRoomFromRecord: () => mockCreate(),
    getRoomCards: async () => ({ data: mockCards }),
    editRoomRecord: async (change: object) => mockRename(change),
  },
}));
jest.mock('../../backend/documents', () => ({ Firestore: {} }));

test('whoever presses again after a silence, or after the app had ended in it, gets the room that was made, and none of the same name', async () => {
  const named = (value: string) => ({ title: { columnType: 'shortText', value } }) as const;
  let attempts: readonly RoomAttempt[] = [];
  const startApp = () =>
    createRoomMaker({
      attempts,
      findRoomIds: (title) => mockCards.flatMap((card) => (card.title === title ? card.roomId : [])),
      onAttempt: (made) => {
        attempts = made;
      },
    });
  let make = startApp();
  const press = (name = 'Pier') => make({ poolId: 'site', members: ['ann'], recordProperties: named(name) });
  mockCards.push(
    { roomId: 'bens', roomCreatedBy: 'ben', title: 'Pier' },
    { roomId: 'old', roomCreatedBy: 'ann', title: 'Pier' },
  );
  // The second press looks for a made room first and finds none: bens has another creator and old
  // was known before the attempt. So it asks again, which gives 2 calls.
  mockCreate.mockRejectedValue(new Error('no answer'));
  await expect(press()).rejects.toThrow('no answer');
  await expect(press()).rejects.toThrow('no answer');
  expect(mockCreate).toHaveBeenCalledTimes(2);

  // Same name and creator as old, but not among the known ids bens and old.
  mockCards.unshift({ roomId: 'new', roomCreatedBy: 'ann', title: 'Pier' });
  expect(await press()).toBe('new');
  make = startApp();
  expect(await press()).toBe('new');
  expect(mockCreate).toHaveBeenCalledTimes(2);
  expect(mockRename).not.toHaveBeenCalled();

  // Whoever takes the silence for a fault of the name has corrected it.
  expect(await press('Pier 4')).toBe('new');
  // The found card still says Pier, which differs from Pier 4, so it is renamed and not made anew.
  expect(mockRename.mock.calls).toEqual([[{ roomId: 'new', properties: named('Pier 4') }]]);
  expect(mockCreate).toHaveBeenCalledTimes(2);
});
