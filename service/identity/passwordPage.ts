/*
 * Serves the page on which the holder of a mailed code chooses a new password, as a chain of forms
 * posted back to the same address. The step to show follows from which fields are present, since
 * nothing is kept here between requests; what a later step needs travels in hidden fields. An
 * account whose address is claimed is first asked about its other ways in, and may then need a
 * code from its phone. Otherwise that question stands in the same form as the password. The final
 * post goes to passwordReset.confirm, and a refusal leads back to the password form.
 */
import { readBody } from '../http/body';
import { callerOf } from '../http/caller';
import { answerPage, html, type Markup } from '../http/page';
import { Refusal } from '../http/refusal';
import type { Area } from '../http/types';
import { readLanguage } from '../language';
import type { Accounts } from './accounts';
import { PASSWORD_PATH, type PasswordReset } from './passwordReset';
import type { SendPhoneCode } from './phoneMessages';
import type { ProviderLinks } from './providerLinks';
import { textsIn } from './texts';
import type { Account } from './types';

const MAXIMUM_FORM_BYTES = 16 * 1024;

type Parts = {
  accounts: Accounts;
  passwordReset: PasswordReset;
  providerLinks: ProviderLinks;
  sendPhoneCode: SendPhoneCode;
};

/** Enough to know one's own by. */
const abbreviate = (phoneNumber: string) => `${phoneNumber.slice(0, 3)} … ${phoneNumber.slice(-2)}`;

/** The page behind the mails that let people choose a password. */
export function createPasswordPage({ accounts, passwordReset, providerLinks, sendPhoneCode }: Parts): Area {
  /** The ways into an account past its address and password. */
  const otherWaysInto = ({ userId, email, phoneNumber }: Account): readonly string[] => [
    ...(phoneNumber ? [abbreviate(phoneNumber)] : []),
    ...providerLinks.listOf(userId).flatMap((person) => (person.email === email ? [] : person.email)),
  ];

  return {
    path: PASSWORD_PATH,
    async handle({ request, response, url }) {
      const code = url.searchParams.get('code') ?? '';
      const language = readLanguage(url.searchParams.get('lang'));
      const texts = textsIn(language);
      const asker = { caller: callerOf(request), language };
      const show = (status: number, content: Markup) =>
        answerPage(response, status, {
          title: texts.resetTitle,
          language,
          content: html`<main class="card sheet"><h1>${texts.resetTitle}</h1>${content}</main>`,
        });

      const account = passwordReset.findAccount(code);
      // Checked before the body is read, and on later posts too, so a code that expires between
      // two steps ends here.
      if (!account) return show(410, html`<p>${texts.resetExpired}</p>`);
      // Decides the order of steps: a claimed address gets the question on a form of its own, an
      // unclaimed one sees it next to the password.
      const isClaimed = accounts.isEmailClaimed(account.userId);
      const otherWays = otherWaysInto(account);
      // A GET has an empty form, so the fields read as null and the first step is shown.
      const form =
        request.method === 'POST'
          ? new URLSearchParams((await readBody(request, MAXIMUM_FORM_BYTES)).toString())
          : new URLSearchParams();
      const choice = form.get('otherWays');

      // The required mark on one radio button covers the whole group of that name, so the browser
      // insists on a choice but suggests none.
      const question = html`<fieldset>
        <legend>${texts.otherWays} ${otherWays.join(', ')}</legend>
        <label><input type="radio" name="otherWays" value="own" required> ${isClaimed ? texts.ownPhone : texts.ownWays}</label>
        <label><input type="radio" name="otherWays" value="foreign"> ${isClaimed ? texts.foreignPhone : texts.foreignWays}</label>
      </fieldset>`;
      const showForm = (status: number, fields: Markup, button: string, error?: string) =>
        show(
          status,
          html`<form method="post">
            <p>${account.email}</p>
            ${error !== undefined && html`<p class="error" role="alert">${error}</p>`}
            ${fields}
            <button>${button}</button>
          </form>`,
        );
      // A session that isn't null adds the field for the phone code and carries the session along,
      // so that the next post can prove the code. For a claimed address the earlier choice is
      // carried the same way, or the question would be asked again.
      const askPassword = (status: number, session: string | null, error?: string) =>
        showForm(
          status,
          html`<input autocomplete="username" value="${account.email}" hidden>
            ${
              session !== null &&
              html`<input type="hidden" name="session" value="${session}">
              <label for="phoneCode">${texts.phoneCode}</label>
              <input id="phoneCode" name="phoneCode" inputmode="numeric" autocomplete="one-time-code" required autofocus>`
            }
            <label for="password">${texts.newPassword}</label>
            <input id="password" name="password" type="password" autocomplete="new-password" minlength="6" required autofocus>
            ${isClaimed ? html`<input type="hidden" name="otherWays" value="${choice ?? ''}">` : otherWays.length > 0 && question}`,
          texts.save,
          error,
        );

      // Whose the account is has to be known first, and may take a code.
      if (isClaimed && choice === null) return showForm(200, question, texts.next);
      const password = form.get('password');
      const session = form.get('session');
      // Reached without a password by a first visit to an unclaimed address or by a claimed one
      // that has just answered. A first GET for a claimed address has already returned above.
      if (password === null) {
        // A message is sent just for a claimed address whose holder answered 'own' and whose
        // account has a number. Answering 'foreign' gives a null session and a form without a code
        // field.
        const needsCode = isClaimed && choice === 'own' && account.phoneNumber !== undefined;
        return askPassword(200, needsCode ? sendPhoneCode(account.phoneNumber, asker) : null);
      }
      try {
        // A choice that is missing or 'foreign' counts as not owning the other ways. The phone
        // proof is left out without a session, while a session without a code is passed on with an
        // empty one.
        passwordReset.confirm(code, password, {
          caller: asker.caller,
          ownsOtherWays: choice === 'own',
          phoneProof: session === null ? undefined : { session, code: form.get('phoneCode') ?? '' },
        });
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        // Shows the form again with the same session, so a mistyped code can be corrected without
        // sending another message. The password has to be typed again, as it isn't written back
        // into the page.
        return askPassword(400, session, error.code === 'WEAK_PASSWORD' ? texts.weakPassword : texts.wrongCode);
      }
      show(200, html`<p>${texts.resetDone}</p>`);
    },
  };
}
