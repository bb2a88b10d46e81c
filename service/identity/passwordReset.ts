import type { Database } from '../database';
import type { Budgets } from '../limits';
import type { OutsideWorld } from '../outside/types';
import { type Accounts, requireEmail, requirePassword } from './accounts';
import type { PhoneCodes, ResetCodes } from './codes';
import type { Asker } from './phoneMessages';
import type { ProviderLinks } from './providerLinks';
import { refuse } from './refusals';
import { textsIn } from './texts';
import type { Account } from './types';

/** Where the mails lead. */
export const PASSWORD_PATH = '/account/password';

type Settings = {
  database: Database;
  accounts: Accounts;
  budgets: Budgets;
  codes: ResetCodes;
  phoneCodes: PhoneCodes;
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
  /** Proves that for the phone, where it takes more than a word. */
  phoneProof?: { session: string; code: string };
};

export function createPasswordReset(settings: Settings) {
  const { database, accounts, budgets, codes, phoneCodes, providerLinks, outside, publicUrl } = settings;

  const findAccount = (code: string) => {
    const userId = codes.findUserId(code);
    return userId === undefined ? undefined : accounts.find(userId);
  };

  function proveOtherWays(account: Account, { ownsOtherWays = false, phoneProof }: Confirmation): boolean {
    if (!ownsOtherWays || !accounts.isEmailClaimed(account.userId)) return ownsOtherWays;
    if (phoneCodes.redeem(phoneProof?.session ?? '', phoneProof?.code ?? '') !== account.phoneNumber) {
      throw refuse('INVALID_CODE');
    }
    return true;
  }

  return {
    findAccount,

    /** Does the same for an unknown address, except for the mail. */
    sendMail(address: string, { caller, language }: Asker): void {
      const email = requireEmail(address);
      budgets.spend('send mails to one person', `${email} from ${caller}`);
      budgets.spend('send mails', caller);
      const account = accounts.findByEmail(email);
      if (!account) return;
      const query = new URLSearchParams({ code: codes.create(account.userId), lang: language });
      const { mailSubject: subject, mailText: text } = textsIn(language);
      outside.send({ kind: 'mail', to: email, subject, text, link: `${publicUrl}${PASSWORD_PATH}?${query}` });
    },

    /**
     * The mail has reached the owner of the address, but an account may have been made by somebody else: with a foreign
     * address, to get in by a phone later on, or with a phone, and then a mistyped address. The first belongs to the
     * owner of the address alone from now on; the second stays whose it is, and the owner of the address gets another.
     */
    confirm(code: string, password: string, confirmation: Confirmation): Account {
      const account = findAccount(code);
      if (!account?.email) throw refuse('INVALID_OOB_CODE');
      const { userId, email } = account;
      requirePassword(password);
      const ownsOtherWays = proveOtherWays(account, confirmation);
      database.transaction(() => {
        if (!ownsOtherWays && accounts.isEmailClaimed(userId)) {
          accounts.removeEmail(userId);
          accounts.create({ email, password });
          return;
        }
        accounts.setPassword(userId, password);
        accounts.proveEmail(userId);
        if (ownsOtherWays) return;
        accounts.removePhoneNumber(userId);
        providerLinks.removeOthers(userId, email);
      });
      // Who had to reset the password has often guessed at it before.
      budgets.restore('try a password of one person', `${email} from ${confirmation.caller}`);
      return account;
    },
  };
}
