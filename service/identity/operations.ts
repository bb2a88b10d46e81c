/*
 * Builds the map from method and path to the function that answers it, covering sign-up, sign-in
 * by password, phone, custom token or provider, and the reading, changing and deleting of
 * accounts. Bodies are checked against a schema by accept before a handler sees them, except for
 * the two captcha answers, which ignore theirs. Handlers signal failure by throwing and success by
 * returning a plain object. Changes made with an id token go through readRecent, apart from
 * linking a provider, which reads the account directly. Successful sign-ins end by opening a
 * session, whose fields are spread into or returned as the answer.
 */
import { z } from 'zod';
import type { Database } from '../database';
import type { Budgets } from '../limits';
import { readWholeNumber } from '../phoneNumbers';
import { type Accounts, requireEmail, requirePhoneNumber } from './accounts';
import type { PhoneCodes } from './codes';
import type { PasswordReset } from './passwordReset';
import type { Asker, SendPhoneCode } from './phoneMessages';
import type { Provider } from './provider';
import type { ProviderLinks, ProviderPerson } from './providerLinks';
import { emailTaken, refuse } from './refusals';
import type { Sessions } from './sessions';
import type { Account } from './types';

const RECENT_SIGN_IN_IN_SECONDS = 5 * 60;

/**
 * The body arrives as unknown on purpose: a handler gets a typed one by being wrapped in accept.
 */
type Operation = (received: unknown, asker: Asker) => object;

type Parts = {
  database: Database;
  now: () => Date;
  accounts: Accounts;
  budgets: Budgets;
  passwordReset: PasswordReset;
  phoneCodes: PhoneCodes;
  sendPhoneCode: SendPhoneCode;
  provider: Provider;
  providerLinks: ProviderLinks;
  sessions: Sessions;
};

/**
 * Pairs a schema with a handler, so that the handler's parameter type follows from the schema. A
 * mismatch becomes INVALID_ARGUMENT and the handler doesn't run. Plain z.object schemas drop
 * unknown fields silently.
 */
function accept<Body>(body: z.ZodType<Body>, run: (body: Body, asker: Asker) => object): Operation {
  return (received, asker) => {
    const result = body.safeParse(received);
    if (!result.success) throw refuse('INVALID_ARGUMENT');
    return run(result.data, asker);
  };
}

/** What the client's authentication library asks for, by method and path. */
export function createOperations(parts: Parts): ReadonlyMap<string, Operation> {
  const {
    database,
    now,
    accounts,
    budgets,
    passwordReset,
    phoneCodes,
    sendPhoneCode,
    provider,
    providerLinks,
    sessions,
  } = parts;

  const readAccount = (idToken: string) => sessions.read(idToken).account;

  /** For what a stranger who finds the phone unlocked must not do. */
  const readRecent = (idToken: string) => {
    const session = sessions.read(idToken);
    // signedInAt counts seconds and getTime milliseconds, hence the division. With a sign-in at
    // 1000, a request at 1300 has an age of 300 and still passes, and one at 1301 is refused.
    const age = now().getTime() / 1000 - session.signedInAt;
    if (age > RECENT_SIGN_IN_IN_SECONDS) throw refuse('CREDENTIAL_TOO_OLD_LOGIN_AGAIN');
    return session;
  };

  // Changes just the fields that are given. Both run in one transaction, so that a refused
  // password doesn't leave the new address behind on its own.
  const setCredentials = (userId: string, { email, password }: { email?: string; password?: string }) =>
    database.transaction(() => {
      if (email !== undefined) accounts.setEmail(userId, email);
      if (password !== undefined) accounts.setPassword(userId, password);
    });

  // Accepts a number that readWholeNumber can read, or failing that one an account already holds.
  // Those accounts can thus still sign in, while other such numbers are refused before a message
  // is sent.
  const requireReachable = (phoneNumber: string) => {
    const required = requirePhoneNumber(phoneNumber);
    if (!readWholeNumber(required) && !accounts.findByPhoneNumber(required)) throw refuse('INVALID_PHONE_NUMBER');
    return required;
  };

  // Shared by first sign-in, later sign-ins and linking. The provider's session is recorded before
  // our own is opened, and the provider's fields are spread last, so they win over fields of the
  // same name.
  const signInThroughProvider = (userId: string, person: ProviderPerson) => {
    providerLinks.startSession(userId, person);
    const { providerId, subject } = person;
    return { ...sessions.open(userId, providerId), providerId, federatedId: subject };
  };

  // Handles three cases. An unlinked person is attached to the account after the checks below, a
  // person already linked to this account just signs in again, and a person linked to another
  // account is refused.
  const linkToProvider = (account: Account, person: ProviderPerson) => {
    const holderId = providerLinks.findUserId(person);
    if (holderId === undefined) {
      // An account holds one person per provider, so a second one from the same provider is
      // refused rather than replacing the first.
      if (account.providerIds.includes(person.providerId)) throw refuse('PROVIDER_ALREADY_LINKED');
      const namesake = accounts.findByEmail(person.email);
      // The provider's address may belong to nobody or to this very account, but not to somebody
      // else's. This is checked before anything is written.
      if (namesake && namesake.userId !== account.userId) throw emailTaken();
      if (account.email === undefined) accounts.setEmail(account.userId, person.email);
      if (account.email === undefined || account.email === person.email) accounts.proveEmail(account.userId);
    } else if (holderId !== account.userId) {
      throw refuse('FEDERATED_USER_ID_ALREADY_LINKED');
    }
    return signInThroughProvider(account.userId, person);
  };

  return new Map<string, Operation>([
    // Nothing here asks for a captcha, but the library wants to hear that before it asks for a text message.
    ['GET /v2/recaptchaConfig', () => ({ recaptchaKey: 'projects/zelfor/keys/none', recaptchaEnforcementState: [] })],
    ['GET /v1/recaptchaParams', () => ({ recaptchaSiteKey: 'none' })],

    [
      'POST /v1/accounts:signUp',
      accept(
        z.object({ email: z.string(), password: z.string(), idToken: z.string().optional() }),
        ({ idToken, ...credentials }, { caller }) => {
          // Spent before the work starts, so attempts that fail afterwards count as well.
          budgets.spend('create accounts', caller);
          if (idToken === undefined) return sessions.open(accounts.create(credentials), 'password');
          // With an id token, signing up adds an address and password to the account already in
          // use, such as one made by phone, instead of creating a second.
          const { userId } = readRecent(idToken).account;
          setCredentials(userId, credentials);
          return sessions.open(userId, 'password');
        },
      ),
    ],
    [
      'POST /v1/accounts:signInWithPassword',
      accept(z.object({ email: z.string(), password: z.string() }), ({ email, password }, { caller }) => {
        const address = requireEmail(email);
        // Failures are counted per address and caller together, so wrong guesses from one caller
        // don't use up this budget for the same address from another.
        const person = `${address} from ${caller}`;
        // Comes before the password is compared, so that a used-up budget stops even a right
        // guess. Nothing is spent on it until the password proves wrong.
        budgets.check('try a password of one person', person);
        budgets.spend('try passwords', caller);
        const account = accounts.findByPassword(address, password);
        if (!account) {
          budgets.spend('try a password of one person', person);
          throw refuse('INVALID_LOGIN_CREDENTIALS');
        }
        // A right password clears the earlier mistakes, so a few typing errors over time don't add
        // up.
        budgets.restore('try a password of one person', person);
        return { ...sessions.open(account.userId, 'password'), registered: true };
      }),
    ],
    [
      'POST /v1/accounts:createAuthUri',
      accept(z.object({ identifier: z.string() }), ({ identifier }, { caller }) => {
        budgets.spend('look for accounts', caller);
        const account = accounts.findByEmail(identifier);
        // An unknown address is an ordinary answer here, with registered false and an empty list,
        // and not a refusal.
        return { registered: account !== undefined, signinMethods: account?.providerIds ?? [] };
      }),
    ],
    [
      'POST /v1/accounts:sendOobCode',
      accept(z.object({ requestType: z.literal('PASSWORD_RESET'), email: z.string() }), ({ email }, asker) => {
        passwordReset.sendMail(email, asker);
        // Repeats the received address and passes on nothing of what sendMail returned.
        return { email };
      }),
    ],
    [
      'POST /v1/accounts:resetPassword',
      accept(
        z.object({ oobCode: z.string(), newPassword: z.string().optional() }),
        ({ oobCode, newPassword }, { caller }) => {
          // One path serves two steps. Without newPassword the code is merely looked up, to learn
          // whose it is; with one the password is changed. Both steps answer with the account's
          // address.
          const account =
            newPassword === undefined
              ? passwordReset.findAccount(oobCode)
              : passwordReset.confirm(oobCode, newPassword, { caller });
          if (!account) throw refuse('INVALID_OOB_CODE');
          return { requestType: 'PASSWORD_RESET', email: account.email };
        },
      ),
    ],

    [
      'POST /v1/accounts:sendVerificationCode',
      accept(z.object({ phoneNumber: z.string() }), ({ phoneNumber }, asker) => ({
        sessionInfo: sendPhoneCode(requireReachable(phoneNumber), asker),
      })),
    ],
    [
      'POST /v1/accounts:signInWithPhoneNumber',
      accept(
        z.object({
          sessionInfo: z.string(),
          code: z.string(),
          idToken: z.string().optional(),
          operation: z.literal('REAUTH').optional(),
        }),
        ({ sessionInfo, code, idToken, operation }) => {
          // Read before the code is redeemed, so that a sign-in that is too old is refused without
          // redeem being called.
          const account = idToken === undefined ? undefined : readRecent(idToken).account;
          const phoneNumber = phoneCodes.redeem(sessionInfo, code);
          if (account) {
            accounts.setPhoneNumber(account.userId, phoneNumber);
            return sessions.open(account.userId, 'phone');
          }
          const known = accounts.findByPhoneNumber(phoneNumber);
          // Somebody confirming who they are must already have an account, so an unknown number is
          // refused here instead of getting a new one.
          if (!known && operation === 'REAUTH') throw refuse('USER_NOT_FOUND');
          // The account is created only if the number has none. isNewUser follows the earlier
          // lookup: a known number gives false, a fresh one true.
          return { ...sessions.open(known?.userId ?? accounts.create({ phoneNumber }), 'phone'), isNewUser: !known };
        },
      ),
    ],

    [
      'POST /v1/accounts:signInWithCustomToken',
      accept(z.object({ token: z.string() }), ({ token }) => ({
        ...sessions.openWithCustomToken(token),
        isNewUser: false,
      })),
    ],
    [
      'POST /v1/accounts:signInWithIdp',
      accept(
        z.object({ postBody: z.string(), idToken: z.string().optional(), autoCreate: z.boolean().optional() }),
        ({ postBody, idToken, autoCreate = true }) => {
          const person = provider.readAnswer(new URLSearchParams(postBody));
          // A given id token means linking, and none of the steps for signing in or creating an
          // account below are reached.
          if (idToken !== undefined) return linkToProvider(readAccount(idToken), person);
          const holderId = providerLinks.findUserId(person);
          // The link decides before the address does, so a linked person gets in even if the
          // address at the provider has since changed.
          if (holderId !== undefined) return signInThroughProvider(holderId, person);
          const { email, providerId } = person;
          const namesake = accounts.findByEmail(email);
          // Its owner links the account first: a provider's word alone doesn't open what a password protects.
          if (namesake) return { needConfirmation: true, email, providerId, verifiedProvider: namesake.providerIds };
          // autoCreate counts as true when left out, so only an explicit false ends in this
          // refusal.
          if (!autoCreate) throw refuse('USER_NOT_FOUND');
          return { ...signInThroughProvider(accounts.create({ email }), person), isNewUser: true };
        },
      ),
    ],

    [
      'POST /v1/accounts:lookup',
      accept(z.object({ idToken: z.string() }), ({ idToken }) => {
        // The providers are put together from three sources: the password, the phone number and
        // the links. An account with a password, a number and one link lists three entries.
        // createdAt goes out as milliseconds in a string, so one second after the epoch reads
        // '1000'.
        const { userId, email, phoneNumber, providerIds, createdAt } = readAccount(idToken);
        return {
          users: [
            {
              localId: userId,
              email,
              phoneNumber,
              createdAt: String(createdAt.getTime()),
              providerUserInfo: [
                ...(providerIds.includes('password') ? [{ providerId: 'password', rawId: email, email }] : []),
                ...(phoneNumber ? [{ providerId: 'phone', rawId: phoneNumber, phoneNumber }] : []),
                ...providerLinks
                  .listOf(userId)
                  .map((person) => ({ providerId: person.providerId, rawId: person.subject, email: person.email })),
              ],
            },
          ],
        };
      }),
    ],
    [
      'POST /v1/accounts:update',
      accept(
        // Strict, so that a change which isn't known here is never reported as made.
        z.strictObject({
          idToken: z.string(),
          email: z.string().optional(),
          password: z.string().optional(),
          returnSecureToken: z.boolean().optional(),
        }),
        ({ idToken, email, password }) => {
          const { account, providerId, signedInAt } = readRecent(idToken);
          setCredentials(account.userId, { email, password });
          // Keeps the old sign-in time and provider. After a change four minutes into a session
          // the new one also counts as four minutes old, so repeated changes can't stretch the
          // five minutes readRecent allows.
          return sessions.open(account.userId, providerId, signedInAt);
        },
      ),
    ],
    [
      'POST /v1/accounts:delete',
      accept(z.object({ idToken: z.string() }), ({ idToken }) => {
        accounts.delete(readRecent(idToken).account.userId);
        return {};
      }),
    ],
  ]);
}
