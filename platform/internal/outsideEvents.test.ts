import { reportEvent } from './outsideEvents';

test('events wait for the network in their order, and only so many of them', async () => {
  const arrived: string[] = [];
  let isDown = true;
  global.fetch = async (url, init) => {
    if (isDown) throw new TypeError('no network');
    arrived.push(`${String(url).split('/').at(-1)} ${JSON.parse(String(init?.body)).name}`);
    return new Response(null, { status: 204 });
  };
  jest.useFakeTimers();
  const settle = () => jest.advanceTimersByTimeAsync(2000);

  for (let index = 0; index < 300; index++) reportEvent('analytics', `event ${index}`);
  await settle();
  isDown = false;
  reportEvent('monitoring', 'last');
  await settle();
  expect(arrived).toHaveLength(200);
  expect(arrived.slice(0, 2)).toEqual(['analytics event 101', 'analytics event 102']);
  expect(arrived.at(-1)).toBe('monitoring last');
});
