/*
 * Chooses a form of an outside provider from within a conversation and checks that its app is
 * offered for installation where it's missing. Both providers go through the same steps on the
 * same seeded conversation, and differ in what stays on the screen after the offer is declined.
 */
import { expect, test } from './support/app';
import { button, waitForStart } from './support/page';

test.beforeEach(async ({ make, signIn, page }) => {
  await make(({ makePool, makeRoom, makeUser }, { collection }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Baker', pools: { acme: 'standard' } });
    makeRoom({ id: 'site', title: 'Harbour Bridge', poolId: 'acme', memberIds: ['ann'] });
    // The two providers are stored differently: here one document for each form, below one for the
    // workspace with a list of forms.
    collection('forms').set('walk', { poolId: 'acme', type: 'kizeo', name: 'Safety walk', kizeo: { formId: '7' } });
    collection('daxiumLinkDetails-1n').set('acme', { forms: [{ id: 'visit@12', name: 'Site visit' }] });
  });
  await signIn('ann');
  await page.goto('/conversations/site');
  await waitForStart(page);
});

for (const { app, option, form, staysOpen } of [
  { app: 'Kizeo Forms', option: 'Kizeo Forms', form: 'Safety walk', staysOpen: false },
  { app: 'Daxium Air', option: 'Daxium', form: 'Site visit', staysOpen: true },
]) {
  test(`a form of ${app} is chosen in the conversation, and its app offered where it is missing`, async ({ page }) => {
    await page.locator('#ide2e-more-action').tap();
    await page.getByText(option, { exact: true }).tap();
    const fillOut = button(page, 'Fill out');
    // Nothing can be filled out before a form is chosen.
    await expect(fillOut).toBeDisabled();
    await page.getByText(form, { exact: true }).tap();
    await fillOut.tap();
    const offer = page.getByRole('alertdialog', { name: `Install ${app}` });
    await offer.getByRole('button', { name: 'Cancel' }).tap();
    await expect(fillOut).toBeVisible({ visible: staysOpen });
  });
}
