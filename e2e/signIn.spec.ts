import type { BrowserContext, Page } from '@playwright/test';
import type { BackEnd } from '../testing/backEnd';
import { expect, test } from './support/app';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const home = (page: Page) => button(page, 'Menu');

async function readCode(backEnd: BackEnd): Promise<string> {
  const [message] = await backEnd.sent('sms');
  return /\d{6}/.exec(message?.text ?? '')?.[0] ?? '';
}
const makeWrong = (code: string) => (code === '000000' ? '000001' : '000000');

async function start(page: Page): Promise<void> {
  await page.goto('/');
  await button(page, 'Start').tap();
}

/** Fills in the page of the company that the app opens, and closes with it. */
async function answerProvider(context: BrowserContext, open: () => Promise<void>, email: string): Promise<void> {
  const [provider] = await Promise.all([context.waitForEvent('page'), open()]);
  await provider.getByLabel('E-mail address').fill(email);
  await Promise.all([provider.waitForEvent('close'), provider.getByRole('button', { name: 'Continue' }).click()]);
}

test.beforeEach(async ({ make }) => {
  await make(({ makePool, makeUser }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', pools: { acme: 'owner' } });
  });
});

test.describe('a phone from Belgium', () => {
  test.use({ locale: 'fr-BE' });

  test('signs in with the code of the last message, and is remembered', async ({ page, backEnd }) => {
    await backEnd.createAccount({ userId: 'ann', phoneNumber: '+32470123456' });
    await page.goto('/');
    await button(page, 'C’est parti').tap();
    const next = button(page, 'Suivant');
    await expect(field(page, 'Pays')).toHaveValue('+32');
    await expect(next).toBeDisabled();
    await field(page, 'Numéro de téléphone').pressSequentially('0470123456');
    await expect(field(page, 'Numéro de téléphone')).toHaveValue('0470 12 34 56');
    await next.tap();

    await expect(page.getByText('Envoyé au +32 470 12 34 56')).toBeVisible();
    const firstCode = await readCode(backEnd);
    await field(page, 'Code de vérification').fill(makeWrong(firstCode));
    await next.tap();
    await expect(page.getByText('Ce code n’est pas le bon. Réessayez.')).toBeVisible();
    await expect(field(page, 'Code de vérification')).toHaveValue('');

    await page.getByRole('link', { name: 'Renvoyer le code' }).tap();
    await expect.poll(async () => (await backEnd.sent('sms')).length).toBe(2);
    // Nobody is asked for a code while the message is on its way.
    await expect(page.getByRole('progressbar')).toBeHidden();
    await field(page, 'Code de vérification').fill(await readCode(backEnd));
    await page.keyboard.press('Enter');
    await expect(home(page)).toBeVisible();

    // A link that signs nobody in still signs out.
    await page.goto('/auth?token=none');
    await button(page, 'C’est parti').tap();
    await expect(page.getByText('Dernière connexion : ******3456')).toBeVisible();
  });
});
