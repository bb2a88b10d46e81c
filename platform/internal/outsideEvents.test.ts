/*
 * Replaces the global `fetch` to see what is sent, kept or refused.
 */
import { deliverEvent, reportEvent } from './outsideEvents';

test('events wait for the network in their order, and only so many of them', async () => {
  jest.useFakeTimers();
  const requests: { service: string; name: string; details: string }[][] = [];
  let isDown = true;
  global.fetch = async (_url, init) => {
    if (isDown) throw new TypeError('no network');
    requests.push(JSON.parse(String(init?.body)));
    return new Response(null, { status: 204 });
  };

  // The queue holds 200, so events 100 to 299 are left; the first attempt fails and puts its batch
  // back in front.
  for (let index = 0; index < 300; index++) reportEvent('analytics', `event ${index}`, 'a'.repeat(200));
  await jest.advanceTimersByTimeAsync(5000);
  isDown = false;
  reportEvent('monitoring', 'last');
  await jest.advanceTimersByTimeAsync(5000);
  const arrived = requests.flat().map(({ service, name }) => `${service} ${name}`);
  expect(arrived).toHaveLength(200);
  // The event "last" is one too many and pushes out event 100.
  expect(arrived.slice(0, 2)).toEqual(['analytics event 101', 'analytics event 102']);
  expect(arrived.at(-1)).toBe('monitoring last');
  // About 255 characters an event makes 78 to a request of 20,000: three requests, a second apart.
  expect(requests.length).toBeLessThan(5);
});

test('who asks for the outcome learns of a refusal', async () => {
  global.fetch = async () => new Response(null, { status: 400 });
  await expect(deliverEvent('attribution', 'send_invitation')).rejects.toThrow('400');
});
