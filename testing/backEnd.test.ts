/*
 * Tries out the tools that other tests build on: a back end in its own process, and a network
 * before it that fails on demand. One of each serves the whole run, so the network starts second,
 * with the back end's address, and stops first.
 */
import { type BackEnd, startBackEnd } from './backEnd';
import { signIn } from './caller';
import { type Network, startNetwork } from './network';

let backEnd: BackEnd;
let network: Network;

beforeAll(async () => {
  backEnd = await startBackEnd();
  network = await startNetwork(backEnd.url);
  await backEnd.createAccount({ userId: 'ann', phoneNumber: '+33639980150' });
}, 30_000);
afterAll(async () => {
  await network.stop();
  await backEnd.stop();
});

const signInAnn = async (url: string) => signIn(url, await backEnd.customToken('ann'));

test('documents come back as they were written, times as dates of the test', async () => {
  const fields = { name: 'Site', at: new Date('2027-01-01'), list: [{ at: new Date(0) }], none: null };
  await backEnd.write('dummy/a', fields);
  const read = await backEnd.read('dummy/a');
  expect(read).toStrictEqual(fields);
  // The date has crossed from another process and realm; without the conversion in toThisRealm
  // this check would fail.
  expect(read?.at).toBeInstanceOf(Date);
  await backEnd.remove('dummy/a');
  expect(await backEnd.read('dummy/a')).toBeUndefined();
  await expect(backEnd.customToken('nobody')).rejects.toThrow();
});

test('what was answered is still there after the process was killed in the middle of writes', async () => {
  const ann = await signInAnn(backEnd.url);
  const answered = new Map<string, string>();
  let isRunning = true;
  const write = async (writer: number) => {
    for (let count = 0; isRunning; count += 1) {
      // Writer 3 calls its eighteenth document "3-17", so no two requests share an id.
      const name = `${writer}-${count}`;
      const { result } = await ann.call('dummy-createDummy', { requestId: name, name });
      answered.set((result as { id: string }).id, name);
    }
  };
  // Each writer loops until its call fails on the killed back end, hence allSettled: a rejection
  // is the expected end.
  const writers = Promise.allSettled([1, 2, 3, 4].map(write));
  while (answered.size < 100) await new Promise((resolve) => setTimeout(resolve, 5));
  await backEnd.kill();
  // Set only after the kill, so that the writers are still busy when it strikes. A write whose
  // answer got lost isn't in the map and isn't checked.
  isRunning = false;
  await writers;
  await backEnd.restart();

  const kept = await Promise.all([...answered.keys()].map((id) => backEnd.read(`dummy/${id}`)));
  expect(kept.map((fields) => fields?.name)).toEqual([...answered.values()]);
  const [, name] = [...answered][0] ?? [];
  expect(await ann.call('dummy-createDummy', { requestId: name, name })).toMatchObject({ status: 409 });
}, 30_000);

test('the network fails as told', async () => {
  const ann = await signInAnn(network.url);
  const create = (requestId: string) => ann.call('dummy-createDummy', { requestId, name: requestId });

  network.loseNextAnswer('dummy-createDummy');
  // A call by another name gets its answer and leaves the loss in store for the next create.
  expect(await ann.call('v69-wakeUp')).toEqual({ status: 200 });
  await expect(create('lost')).rejects.toThrow('fetch failed');
  // The 409 shows that the first call was carried out and just its answer went missing. After the
  // cut below, the same repetition gets 200, as that request never arrived.
  expect(await create('lost')).toMatchObject({ status: 409 });

  network.cut();
  await expect(create('cut')).rejects.toThrow('fetch failed');
  network.restore();
  expect(await create('cut')).toMatchObject({ status: 200 });

  network.delay(100);
  const start = Date.now();
  await create('late');
  expect(Date.now() - start).toBeGreaterThanOrEqual(100);
  network.delay(0);
});
