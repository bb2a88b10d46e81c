import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button, field } from './support/page';

/** A room with one record, and a message that leads to it. */
const site: Make = ({ makePool, makeUser, makeRoom, makeSchema, makeRecord, makeReportTemplate, makeMessages }) => {
  makePool({ id: 'acme' });
  makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner' } });
  makeUser({ id: 'ben', firstName: 'Ben', pools: { acme: 'standard' } });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', icon: 'alert-triangle' });
  makeReportTemplate({ id: 'word', poolId: 'acme', schemaId: 'snags' });
  makeRecord({
    id: 'crack',
    schemaId: 'snags',
    roomId: 'site',
    values: { title: 'Crack in the pier' },
    createdBy: 'ben',
  });
  const modularObjects = { snags: { isFlagged: true, modularFolders: { crack: true } } } as const;
  makeMessages('site', [{ text: 'Look at the pier', senderId: 'ben', modularObjects }]);
};

test('a record opens and is filled in', async ({ make, signIn, page }) => {
  await make(site);
  await signIn('ann');
  await page.getByTestId('ide2e-room-card-title').tap();
  await page.getByRole('button', { name: 'Open folder' }).first().tap();
  await expect(field(page, 'Title')).toHaveValue('Crack in the pier');
  await button(page, 'Back').tap();
});
