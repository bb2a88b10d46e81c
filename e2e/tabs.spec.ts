import { expect, test } from './support/app';

test('the app works in any number of tabs', async ({ make, page, signIn, writeAs, backEnd }) => {
  await make(({ makePool, makeUser, makeRoom }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben']) makeUser({ id, firstName: id, pools: { acme: 'standard' } });
    makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  });
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await expect(page.getByTestId('ide2e-room-card-title')).toBeVisible();
  const tabs = [page];
  while (tabs.length < 8) {
    const tab = await page.context().newPage();
    await tab.goto('/');
    await expect(tab.getByTestId('ide2e-room-card-title')).toBeVisible();
    tabs.push(tab);
  }

  // The tab that the others hear the news from closes.
  await page.close();
  await writeAs('ben', 'site', 'The crane is here');
  for (const tab of tabs.slice(1)) await expect(tab.getByText('The crane is here')).toBeVisible();
});
