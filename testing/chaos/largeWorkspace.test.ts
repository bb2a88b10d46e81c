/*
 * Measures how many bytes pass before ann's only room is listed, in a workspace with 300 other
 * members and 50 forms. The back end is filled before the phone exists, and the speed limit is in
 * place before she signs in, so the whole first load runs under it.
 */
import { join } from 'node:path';
import { startBackEnd } from '../backEnd';
import { eventually } from '../eventually';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { bundleApp, createPhone } from '../phone';

test('on a slow network the first rooms of a large workspace wait neither for all its members nor for all its forms', async () => {
  const backEnd = await startBackEnd();
  const network = await startNetwork(backEnd.url);
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    make.makeUser({ id: 'ann', pools: { bridge: 'standard' } });
    for (let number = 0; number < 300; number += 1)
      make.makeUser({ id: `member-${number}`, pools: { bridge: 'standard' } });
    for (let number = 0; number < 50; number += 1) make.makeSchema({ id: `form-${number}`, poolId: 'bridge' });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ann' });
  const phone = await createPhone<typeof import('./homeApp')>(bundleApp(join(__dirname, 'homeApp.ts')), network, 'ann');
  network.limitSpeed(100_000);
  await phone.app.signIn(await backEnd.customToken('ann'));
  await eventually(() => expect(phone.app.getOtherIds()).toEqual(['site']), 30_000);
  // Compared right after the list is complete: whatever the app goes on to load later isn't meant
  // to count here.
  expect(network.passedBytes).toBeLessThan(50_000);
  phone.end();
  await network.stop();
  await backEnd.stop();
}, 60_000);
