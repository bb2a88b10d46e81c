/*
 * Sends messages as ben for a minute and measures how long each takes to appear on ann's phone,
 * whose network breaks up to three times before each one. Ben calls the back end directly, so only
 * the receiving side is disturbed. The next message is sent only once the last has appeared.
 */
import { startBackEnd } from '../backEnd';
import { signIn } from '../caller';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { buildApp, createPhone } from './phone';
const pause = (ms: number) => new Promise((r) => setTimeout(r, ms));
test('x', async () => {
  const backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    make.makeUser({ id: 'ann', pools: { bridge: 'standard' } });
    make.makeUser({ id: 'ben', pools: { bridge: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann', 'ben'] });
  });
  for (const userId of ['ann', 'ben']) await backEnd.createAccount({ userId });
  const ben = await signIn(backEnd.url, await backEnd.customToken('ben'));
  const network = await startNetwork(backEnd.url);
  const phone = await createPhone(buildApp(), network, 'x');
  await phone.app.signIn(await backEnd.customToken('ann'));
  const t0 = Date.now();
  let worst = 0;
  for (let i = 0; Date.now() - t0 < 60000; i++) {
    const n = Math.floor(Math.random() * 4);
    for (let k = 0; k < n; k++) {
      network.cut();
      // In about half the cases the network returns at once, which leaves the app no time to
      // notice the break before it can connect again.
      if (Math.random() < 0.5) await pause(Math.random() * 30);
      network.restore();
      await pause(Math.random() * 30);
    }
    await ben.call('v69-addTextMessage', { roomId: 'site', optimisticId: `m${i}`, text: [{ type: 'text', content: `m${i}` }] });
    const t = Date.now();
    // The newest message is expected first, and its id tells it from those of earlier rounds.
    while (phone.app.getMessages()[0]?.optimisticId !== `m${i}`) {
      await pause(5);
      // After 12 seconds it counts as stuck. Another 20 seconds show whether it was late or lost;
      // with the minute before, that still fits into the test's 120 seconds.
      if (Date.now() - t > 12000) { process.stderr.write(`stuck at ${i} ${phone.app.getMessages()[0]?.optimisticId}\n`); phone.log.info('STUCK'); await pause(20000); process.stderr.write(`later ${i} ${phone.app.getMessages()[0]?.optimisticId}\n`); throw new Error('stuck'); }
    }
    worst = Math.max(worst, Date.now() - t);
    if (i % 20 === 0) process.stderr.write(`${i} ${Date.now() - t} worst ${worst}\n`);
  }
  phone.end(); await network.stop(); await backEnd.stop();
}, 120000);
