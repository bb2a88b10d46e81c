import { createRoomMaker } from './createRoom';

const mockCreate = jest.fn<Promise<string>, []>();
const mockCards: { roomId: string; roomCreatedBy: string; title: string }[] = [];
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: 'ann' }) } }));
jest.mock('../../backend/untilAnswered', () => ({ untilAnswered: (ask: () => unknown) => ask() }));
jest.mock('../../backend/api', () => ({
  Api: { createRoomFromRecord: () => mockCreate(), getRoomCards: async () => ({ data: mockCards }) },
}));

test('whoever presses again after a silence gets the room that was made, and none of the same name', async () => {
  const recordProperties = { title: { columnType: 'shortText', value: 'Pier' } } as const;
  const make = createRoomMaker(new Set(['old']));
  const press = () => make({ poolId: 'site', members: ['ann'], recordProperties });
  mockCards.push(
    { roomId: 'bens', roomCreatedBy: 'ben', title: 'Pier' },
    { roomId: 'old', roomCreatedBy: 'ann', title: 'Pier' },
  );
  mockCreate.mockRejectedValue(new Error('no answer'));
  await expect(press()).rejects.toThrow('no answer');
  await expect(press()).rejects.toThrow('no answer');
  expect(mockCreate).toHaveBeenCalledTimes(2);

  mockCards.unshift({ roomId: 'new', roomCreatedBy: 'ann', title: 'Pier' });
  expect(await press()).toBe('new');
  expect(mockCreate).toHaveBeenCalledTimes(2);
});
