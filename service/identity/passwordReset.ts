import type { Database } from '../database';
import { readBody } from '../http/body';
import { callerOf } from '../http/caller';
import { answerPage, html } from '../http/page';
import { Refusal } from '../http/refusal';
import type { Area, Exchange } from '../http/types';
import { type Language, readLanguage } from '../language';
import type { Budgets } from '../limits';
import type { OutsideWorld } from '../outside/types';
import { type Accounts, requireEmail } from './accounts';
import type { ResetCodes } from './codes';
import type { ProviderLinks } from './providerLinks';
import { refuse } from './refusals';
import { textsIn } from './texts';
import type { Account } from './types';

const PATH = '/account/password';
const MAXIMUM_FORM_BYTES = 16 * 1024;

type Settings = {
  database: Database;
  accounts: Accounts;
  budgets: Budgets;
  codes: ResetCodes;
  providerLinks: ProviderLinks;
  outside: OutsideWorld;
  publicUrl: string;
};
export type PasswordReset = ReturnType<typeof createPasswordReset>;

type Confirmation = {
  /** By network address. */
  caller: string;
  /** The account's other ways in are the person's own, too. */
  ownsOtherWays?: boolean;
};

/** Enough to know one's own by. */
const abbreviate = (phoneNumber: string) => `${phoneNumber.slice(0, 3)} … ${phoneNumber.slice(-2)}`;

export function createPasswordReset(settings: Settings) {
  const { database, accounts, budgets, codes, providerLinks, outside, publicUrl } = settings;

  const findAccount = (code: string) => {
    const userId = codes.findUserId(code);
    return userId === undefined ? undefined : accounts.find(userId);
  };

  /** The ways into an account past its address and password. */
  const otherWaysInto = ({ userId, email, phoneNumber }: Account): readonly string[] => [
    ...(phoneNumber ? [abbreviate(phoneNumber)] : []),
    ...providerLinks.listOf(userId).flatMap((person) => (person.email === email ? [] : person.email)),
  ];

  /**
   * The mail has reached the owner of the address. Somebody else may have made the account with it before, to get in by a
   * phone of their own later on.
   */
  const confirm = (code: string, password: string, { caller, ownsOtherWays = false }: Confirmation) => {
    const account = findAccount(code);
    if (!account) throw refuse('INVALID_OOB_CODE');
    database.transaction(() => {
      accounts.setPassword(account.userId, password);
      if (ownsOtherWays) return;
      accounts.removePhoneNumber(account.userId);
      providerLinks.removeOthers(account.userId, account.email ?? '');
    });
    // Who had to reset the password has often guessed at it before.
    budgets.restore('try a password of one person', `${account.email} from ${caller}`);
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
    const otherWays = otherWaysInto(account);
    const showForm = (status: number, error?: string) =>
      show(
        status,
        html`<form method="post">
          <p>${account.email}</p>
          <input autocomplete="username" value="${account.email}" hidden>
          ${error !== undefined && html`<p class="error" role="alert">${error}</p>`}
          <label for="password">${texts.newPassword}</label>
          <input id="password" name="password" type="password" autocomplete="new-password" minlength="6" required autofocus>
          ${
            otherWays.length > 0 &&
            html`<fieldset>
              <legend>${texts.otherWays} ${otherWays.join(', ')}</legend>
              <label><input type="radio" name="otherWays" value="own" required> ${texts.ownWays}</label>
              <label><input type="radio" name="otherWays" value="foreign"> ${texts.foreignWays}</label>
            </fieldset>`
          }
          <button>${texts.save}</button>
        </form>`,
      );

    if (request.method !== 'POST') return showForm(200);
    const form = new URLSearchParams((await readBody(request, MAXIMUM_FORM_BYTES)).toString());
    try {
      confirm(code, form.get('password') ?? '', {
        caller: callerOf(request),
        ownsOtherWays: form.get('otherWays') === 'own',
      });
    } catch (error) {
      if (error instanceof Refusal) return showForm(400, texts.weakPassword);
      throw error;
    }
    show(200, html`<p>${texts.resetDone}</p>`);
  };

  return {
    /** Does the same for an unknown address, except for the mail. */
    sendMail(address: string, { caller, language }: { caller: string; language: Language }): void {
      const email = requireEmail(address);
      budgets.spend('send mails to one person', `${email} from ${caller}`);
      budgets.spend('send mails', caller);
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
