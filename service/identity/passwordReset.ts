import { readBody } from '../http/body';
import { answerPage, html } from '../http/page';
import { Refusal } from '../http/refusal';
import type { Area, Exchange } from '../http/types';
import { type Language, readLanguage } from '../language';
import type { OutsideWorld } from '../outside/types';
import { type Accounts, requireEmail } from './accounts';
import type { Attempts } from './attempts';
import type { ResetCodes } from './codes';
import { refuse } from './refusals';
import { textsIn } from './texts';

const PATH = '/account/password';
const MAXIMUM_FORM_BYTES = 16 * 1024;

type Settings = {
  accounts: Accounts;
  attempts: Attempts;
  codes: ResetCodes;
  outside: OutsideWorld;
  publicUrl: string;
};
export type PasswordReset = ReturnType<typeof createPasswordReset>;

export function createPasswordReset({ accounts, attempts, codes, outside, publicUrl }: Settings) {
  const findAccount = (code: string) => {
    const userId = codes.findUserId(code);
    return userId === undefined ? undefined : accounts.find(userId);
  };

  const confirm = (code: string, password: string) => {
    const account = findAccount(code);
    if (!account) throw refuse('INVALID_OOB_CODE');
    accounts.setPassword(account.userId, password);
    // Who had to reset the password has often guessed at it before.
    if (account.email) attempts.clear('try a password', account.email);
    return account;
  };

  const answer = async ({ request, response, url }: Exchange) => {
    const code = url.searchParams.get('code') ?? '';
    const language = readLanguage(url.searchParams.get('lang'));
    const texts = textsIn(language);
    const show = (status: number, content: ReturnType<typeof html>) =>
      answerPage(response, status, {
        title: texts.resetTitle,
        language,
        content: html`<main class="card sheet"><h1>${texts.resetTitle}</h1>${content}</main>`,
      });

    const account = findAccount(code);
    if (!account) return show(410, html`<p>${texts.resetExpired}</p>`);
    const showForm = (status: number, error?: string) =>
      show(
        status,
        html`<form method="post">
          <p>${account.email}</p>
          <input autocomplete="username" value="${account.email}" hidden>
          ${error !== undefined && html`<p class="error" role="alert">${error}</p>`}
          <label for="password">${texts.newPassword}</label>
          <input id="password" name="password" type="password" autocomplete="new-password" minlength="6" required autofocus>
          <button>${texts.save}</button>
        </form>`,
      );

    if (request.method !== 'POST') return showForm(200);
    const form = new URLSearchParams((await readBody(request, MAXIMUM_FORM_BYTES)).toString());
    try {
      confirm(code, form.get('password') ?? '');
    } catch (error) {
      if (error instanceof Refusal) return showForm(400, texts.weakPassword);
      throw error;
    }
    show(200, html`<p>${texts.resetDone}</p>`);
  };

  return {
    /** Does the same for an unknown address, except for the mail. */
    sendMail(address: string, language: Language): void {
      const email = requireEmail(address);
      attempts.check('send a mail', email);
      attempts.add('send a mail', email);
      const account = accounts.findByEmail(email);
      if (!account) return;
      const query = new URLSearchParams({ code: codes.create(account.userId), lang: language });
      const { mailSubject: subject, mailText: text } = textsIn(language);
      outside.send({ kind: 'mail', to: email, subject, text, link: `${publicUrl}${PATH}?${query}` });
    },
    findAccount,
    confirm,
    area: { path: PATH, handle: answer } satisfies Area,
  };
}
