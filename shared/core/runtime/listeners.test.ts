/*
 * Checks that a trigger waits for slow listeners despite a failing one, and that registrations end
 * singly.
 */
import { Listeners } from './listeners';

test('a trigger waits for every listener, also when one fails', async () => {
  const listeners = new Listeners<[string]>();
  const told: string[] = [];
  const note = async (word: string) => {
    await null;
    told.push(word);
  };
  listeners.register(() => {
    throw new Error('first');
  });
  const unregister = listeners.register(note);
  listeners.register(note);

  await expect(listeners.trigger('a')).rejects.toThrow('first');
  expect(told).toEqual(['a', 'a']);

  unregister();
  // Repeating the call finds nothing left to delete, so note's other registration survives.
  unregister();
  await listeners.trigger('b').catch(() => {});
  expect(told).toEqual(['a', 'a', 'b']);
});
