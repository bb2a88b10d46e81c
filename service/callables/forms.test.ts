/*
 * Sets up two workspaces with one linked form each and checks that unlinking depends on the role
 * in the workspace and leaves the other workspace's form in place.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { signIn } from '../../testing/caller';
import { idOf, typedDocuments } from '../documents/typedDocuments';
import { createMakers } from '../makers';
import { startService } from '../service';

test('who runs a workspace unlinks its forms, and no others', async () => {
  const dataFolder = mkdtempSync(join(tmpdir(), 'forms-'));
  const service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const documents = typedDocuments(service.documents);
  const make = createMakers(documents);
  for (const poolId of ['acme', 'other']) {
    make.makePool({ id: poolId });
    // Both workspaces link the same `formId`, so a deletion that went by the form instead of the
    // workspace would show.
    const form = { poolId, type: 'kizeo', name: 'Safety', kizeo: { formId: '7' } } as const;
    documents.collection('forms').set(`safety-${poolId}`, form);
  }
  make.makeUser({ id: 'owner', pools: { acme: 'owner' } });
  make.makeUser({ id: 'ann', pools: { acme: 'standard' } });
  const unlink = async (userId: string, poolId: string) => {
    service.identity.createAccount({ userId });
    // The token is for the id of a user made above, whose role in `pools` then decides the answer.
    const caller = await signIn(service.url, service.identity.createCustomToken(userId));
    return (await caller.call('v69-disconnectKizeoForms', { poolId })).status;
  };
  try {
    // The array is worked through from left to right: `ann` is refused while the form is still
    // there to be deleted.
    expect([await unlink('ann', 'acme'), await unlink('owner', 'acme')]).toEqual([403, 200]);
    expect(documents.collection('forms').find().map(idOf)).toEqual(['safety-other']);
  } finally {
    // Also runs after a failed expectation, which would otherwise leave the service listening and
    // its folder on disk.
    await service.close();
    rmSync(dataFolder, { recursive: true });
  }
});
