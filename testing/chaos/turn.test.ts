/*
 * Edits one message three times in quick succession, a hundred times over, and counts how often
 * the back end doesn't end up with the last edit. It counts likewise how often a reaction that was
 * given twice is still stored. Both counts are written out at the end.
 */
import { startBackEnd } from '../backEnd';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { buildApp, createPhone } from './phone';
test('x', async () => {
  const backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    make.makeUser({ id: 'ann', pools: { bridge: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ann' });
  const network = await startNetwork(backEnd.url);
  const phone = await createPhone(buildApp(), network, { ...console, log(){}});
  await phone.app.signIn(await backEnd.customToken('ann'));
  while (!phone.app.hasWholeConversation()) await new Promise((r) => setTimeout(r, 5));
  phone.app.write('m', [{ type: 'text', content: 'hello' }]);
  // The id is used to read the stored message below, so it is taken only once the back end has the
  // message.
  while (phone.app.getMessages()[0]?.sendingStatus !== 'persisted') await new Promise((r) => setTimeout(r, 5));
  const id = phone.app.getMessages()[0]!.id;
  let wrong = 0, wrongReaction = 0;
  for (let i=0;i<100;i++) {
    // Nothing waits between the edits: round 7 sends '7a', '7b' and '7c', and only '7c' should
    // remain.
    for (const part of 'abc') phone.app.edit(id, [{ type: 'text', content: `${i}${part}` }]);
    // The second tap takes back the first, so no reaction of ann's should be left.
    phone.app.react(id, '👍'); phone.app.react(id, '👍');
    await new Promise((r) => setTimeout(r, 60));
    const stored = await backEnd.read(`messages-projection-2n/${id}`) as any;
    if (stored.text[0].content !== `${i}c`) wrong++;
    if (stored.reactions?.ann) { wrongReaction++; }
    await new Promise((r) => setTimeout(r, 100));
  }
  process.stderr.write(`wrong ${wrong} ${wrongReaction}\n`);
  phone.end();
  await network.stop();
  await backEnd.stop();
}, 60000);
