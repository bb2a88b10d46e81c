import { randomInt } from 'node:crypto';
import type { RawIdentityProvider } from 'shared/core/backend/raw';
import type { AccountCalls } from 'shared/core/backend/raw/calls';
import { markOwnWords, userJobs } from 'shared/core/domain/answers';
import { z } from 'zod';
import type { TypedDocuments } from '../documents/typedDocuments';
import { forbidden, notFound } from '../http/refusal';
import { renamePerson } from '../projections/names';
import { deleteAccount } from './accountDeletion';
import { documentId, shortText } from './payloads';
import { findPoolMember, isGranted } from './rights';
import { serve } from './serve';

/** Conversations tell their speakers apart by these. */
const usernameColors = ['#2C72A5', '#27AA5E', '#CF7D24', '#EC5F4F', '#6E529E', '#863B10', '#4FAA9F', '#DD35CC'];

const usersOf = (documents: TypedDocuments) => documents.collection('users');

/** The single sign-on of the company that the pool belongs to. */
export function findPoolProvider(documents: TypedDocuments, poolId: string): RawIdentityProvider | undefined {
  const { collection } = documents;
  const providerId = collection('pools').get(poolId)?.fields.identityProviderId;
  return providerId ? collection('identityProviders').get(providerId)?.fields : undefined;
}

/** A company's provider knows its own people, not its guests. */
function findUserProvider(documents: TypedDocuments, userId: string): RawIdentityProvider | undefined {
  for (const [poolId, { role }] of Object.entries(usersOf(documents).get(userId)?.fields.inPools ?? {})) {
    const provider = role === 'external' ? undefined : findPoolProvider(documents, poolId);
    if (provider) return provider;
  }
  return undefined;
}

function setJob(documents: TypedDocuments, userId: string, job: string): void {
  if (!usersOf(documents).get(userId)) throw notFound('User');
  usersOf(documents).update(userId, { job: markOwnWords(userJobs, job) });
}

export const accountCallables = serve<keyof AccountCalls>({
  /** Tells product analytics what a device alone doesn't know of its user. */
  identifyUser: {
    payload: z.object({}),
    run({ documents, outside, user: { userId } }) {
      const { job, inPools = {} } = usersOf(documents).get(userId)?.fields ?? {};
      const roles = Object.fromEntries(Object.entries(inPools).map(([poolId, { role }]) => [poolId, role]));
      outside.send({ kind: 'event', service: 'analytics', name: 'user traits', details: { userId, job, roles } });
    },
  },

  createUser: {
    payload: z.object({ firstName: shortText.min(1), lastName: shortText.min(1) }),
    run({ documents, user: { userId }, now }, { firstName, lastName }) {
      const { collection } = documents;
      if (collection('users').get(userId)) return renamePerson(documents, userId, { firstName, lastName }, now);
      const names = { firstName, lastName, username: `${firstName} ${lastName}` };
      const usernameColor = usernameColors[randomInt(usernameColors.length)];
      collection('users').set(userId, { ...names, usernameColor, inPools: {}, createdAt: now });
      collection('onboarding').set(userId, { shouldShowConversationOnboarding: true, shouldShowPoolOnboarding: false });
      collection('userUnreadPools').set(userId, { userId, unreadPools: {}, updatedAt: now });
    },
  },

  getAuthenticationFlow: {
    payload: z.union([z.object({ email: shortText }), z.object({ phoneNumber: shortText })]),
    isOpenToAnyone: true,
    run({ documents, identity, budgets, caller }, identifier) {
      budgets.spend('look for accounts', caller);
      const account =
        'email' in identifier
          ? identity.findByEmail(identifier.email)
          : identity.findByPhoneNumber(identifier.phoneNumber);
      if (!account) return { user: false, provider: false, linked: false };
      const provider = findUserProvider(documents, account.userId) ?? false;
      return {
        // An account made with a phone number has no password until its owner chooses one.
        user: { shouldResetPassword: !account.providerIds.includes('password') },
        provider,
        linked: provider !== false && account.providerIds.includes(provider.id),
      };
    },
  },

  /** There is nothing to note: the account itself tells whether it has a password by now. */
  declarePasswordResetted: { payload: z.object({ email: shortText }), isOpenToAnyone: true, run() {} },

  setOwnMail: {
    payload: z.object({ mail: shortText }),
    run({ identity, user: { userId, email, session } }, { mail }) {
      // Whoever may change the address may soon change the password, and that takes a fresh sign-in. Until the caller has
      // a token with an address this is the first one: it may be given again, or put right.
      if (email) throw forbidden();
      identity.setEmail(userId, mail);
      return { newAuthToken: identity.createCustomToken(userId, session) };
    },
  },

  refreshSsoConnection: {
    payload: z.object({}),
    run: ({ identity, user }) => ({ shouldLogout: !identity.isProviderSessionValid(user.userId) }),
  },

  setUserJob: {
    payload: z.object({ job: shortText }),
    run: ({ documents, user }, { job }) => setJob(documents, user.userId, job),
  },

  superadminSetUserJob: {
    payload: z.object({ userId: documentId, job: shortText }),
    run({ documents, user }, { userId, job }) {
      if (usersOf(documents).get(user.userId)?.fields.superRole !== 'administrator') throw forbidden();
      setJob(documents, userId, job);
    },
  },

  /** Guests learn the names of whom they talk to. How to reach them is for colleagues. */
  getUserContactInfos: {
    payload: z.object({ userId: documentId, poolId: documentId }),
    run(context, { userId, poolId }) {
      const { documents, identity, user: caller } = context;
      const isMember = (id: string) => findPoolMember(context, poolId, id) !== undefined;
      const seesContacts = caller.userId === userId || isGranted(context, poolId, 'Members.view');
      if (!seesContacts && !isMember(caller.userId)) throw forbidden();
      const user = usersOf(documents).get(userId)?.fields;
      if (!user || (caller.userId !== userId && !isMember(userId))) throw notFound('User');

      const { username = '', firstName = '', lastName = '' } = user;
      const account = seesContacts ? identity.find(userId) : undefined;
      return { userId, username, firstName, lastName, email: account?.email, phone: account?.phoneNumber };
    },
  },

  deleteMe: {
    payload: z.object({}),
    run: (context) => deleteAccount(context, context.user.userId),
  },
});
