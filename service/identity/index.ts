/*
 * Wires the accounts, sessions, codes, budgets and provider links around one database and one
 * clock, and returns them as a set of functions for the rest of the service plus areas for the
 * HTTP server. Requests under the two library paths go through answerLibrary, which turns a
 * returned object or a thrown Refusal into JSON. The operations path looks its handler up in a
 * map, while the renewal path has a single route that hands a refresh token to the sessions.
 * Server code instead passes an authorization header to verify and gets back who is signed in.
 */
import type { Database } from '../database';
import { sendJson } from '../http/answers';
import { readBody, readJson } from '../http/body';
import { callerOf } from '../http/caller';
import { notFound, Refusal, unauthenticated } from '../http/refusal';
import type { Area, Exchange } from '../http/types';
import { readLanguage } from '../language';
import { type Budgets, createBudgets } from '../limits';
import type { OutsideWorld } from '../outside/types';
import { createAccounts } from './accounts';
import { createPhoneCodes, createResetCodes } from './codes';
import { createOperations } from './operations';
import { createPasswordPage } from './passwordPage';
import { createPasswordReset } from './passwordReset';
import { createPhoneMessages } from './phoneMessages';
import { createProvider } from './provider';
import { createProviderLinks } from './providerLinks';
import { prepareSchema } from './schema';
import { createSessions } from './sessions';
import { createSigner } from './signer';
import type { Account, Identity } from './types';

const MAXIMUM_BODY_BYTES = 1024 * 1024;
const OPERATIONS_PATH = '/identitytoolkit.googleapis.com/';
const RENEWAL_PATH = '/securetoken.googleapis.com/';

type Settings = {
  database: Database;
  outside: OutsideWorld;
  /**
   * Left out, the budgets measure time with the same now as the sessions and codes, so a clock
   * passed in by the caller moves them together.
   */
  budgets?: Budgets;
  now?: () => Date;
  /** Where browsers reach this back end: links in mails begin with it. */
  publicUrl: string;
};

/** The client's authentication library reads refusals in a form of its own. */
function answerLibrary(answer: (exchange: Exchange) => Promise<object>): Area['handle'] {
  return async (exchange) => {
    const { response } = exchange;
    try {
      sendJson(response, 200, await answer(exchange));
    } catch (error) {
      // Other errors are thrown on to whoever called the handler, and only a Refusal's own status
      // and message reach the client.
      if (!(error instanceof Refusal)) throw error;
      const { status, message } = error;
      sendJson(response, status, { error: { code: status, message } });
    }
  };
}

export function createIdentity({
  database,
  outside,
  now = () => new Date(),
  budgets = createBudgets(() => now().getTime()),
  publicUrl,
}: Settings): Identity & { areas: readonly Area[]; providerPage: Area } {
  // Runs before the database goes to the other parts, so that what they build on it finds its
  // schema in place.
  prepareSchema(database);
  const signer = createSigner(database, now);
  const accounts = createAccounts(database, now);
  const sessions = createSessions(database, accounts, signer, now);
  const provider = createProvider(signer, publicUrl);
  const providerLinks = createProviderLinks(database);
  const phoneCodes = createPhoneCodes(database, now);
  const sendPhoneCode = createPhoneMessages({ budgets, outside, phoneCodes });
  const passwordReset = createPasswordReset({
    database,
    accounts,
    budgets,
    codes: createResetCodes(database, now),
    phoneCodes,
    providerLinks,
    outside,
    publicUrl,
  });
  const operations = createOperations({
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
  });

  const operate = async ({ request, url }: Exchange): Promise<object> => {
    // The slice keeps the path from its version on. POST
    // /identitytoolkit.googleapis.com/v1/accounts:lookup becomes the key 'POST
    // /v1/accounts:lookup', so keys in the map must carry the method, a space and a slash in just
    // this form.
    const operation = operations.get(`${request.method} /${url.pathname.slice(OPERATIONS_PATH.length)}`);
    if (!operation) throw notFound('Operation');
    // A GET has no body to parse, so its operation receives an empty object.
    const body = request.method === 'GET' ? {} : await readJson(request, MAXIMUM_BODY_BYTES);
    const language = readLanguage(String(request.headers['x-firebase-locale']));
    return operation(body, { language, caller: callerOf(request) });
  };

  const renew = async ({ request, url }: Exchange): Promise<object> => {
    if (request.method !== 'POST' || url.pathname !== `${RENEWAL_PATH}v1/token`) throw notFound('Operation');
    // Renewal arrives form-encoded, unlike the JSON of the operations. A form without
    // refresh_token passes an empty string on, which leaves the answer to sessions.renew.
    const form = new URLSearchParams((await readBody(request, MAXIMUM_BODY_BYTES)).toString());
    return sessions.renew(form.get('refresh_token') ?? '');
  };

  // Turns a user id into its account or throws, so that callers below need not handle undefined.
  const requireAccount = (userId: string): Account => {
    const account = accounts.find(userId);
    if (!account) throw notFound('Account');
    return account;
  };

  return {
    verify(authorization) {
      // No header means nobody is signed in and gives undefined, whereas a header that leads to no
      // session throws. Callers can so tell a visitor from a failed sign-in.
      if (authorization === undefined) return undefined;
      // The prefix is matched in either case: 'bearer abc' and 'Bearer abc' both look up 'abc'. A
      // header without it is looked up whole.
      const session = sessions.find(authorization.replace(/^Bearer /i, ''));
      // sessions.find reports failure as a string, so this check must come before the session's
      // fields are read.
      if (typeof session === 'string') throw unauthenticated();
      const { id, account, email } = session;
      return { userId: account.userId, email, phoneNumber: account.phoneNumber, session: id };
    },
    find: accounts.find,
    findByEmail: accounts.findByEmail,
    findByPhoneNumber: accounts.findByPhoneNumber,
    createAccount: (fields) => requireAccount(accounts.create(fields)),
    setEmail: accounts.setEmail,
    deleteAccount: accounts.delete,
    // Looking the account up first makes an unknown user id fail as not found before a token is
    // made.
    createCustomToken: (userId, session) => sessions.createCustomToken(requireAccount(userId).userId, session),
    isProviderSessionValid: providerLinks.isSessionValid,
    listProviderSessions: providerLinks.listSessions,
    endProviderSessions: providerLinks.endSessions,
    areas: [
      { path: OPERATIONS_PATH, handle: answerLibrary(operate) },
      { path: RENEWAL_PATH, handle: answerLibrary(renew) },
      createPasswordPage({ accounts, passwordReset, providerLinks, sendPhoneCode }),
    ],
    providerPage: provider.area,
  };
}
