/*
 * Tests the account callables over HTTP against a service started on a temporary folder. The tests
 * share that service and what it has stored, so each one that adds people or rooms uses ids of its
 * own. Callers sign in with custom tokens, and results are checked both in the answers and in the
 * stored documents. One test closes the service and starts another on the same folder, and those
 * after it go on with the new one.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Caller, signIn } from '../../testing/caller';
import { eventually } from '../../testing/eventually';
import { typedDocuments } from '../documents/typedDocuments';
import { createMakers } from '../makers';
import { type Service, startService } from '../service';

/**
 * Belongs to the whole run rather than to one service, so that a restarted service finds what the
 * earlier one stored.
 */
const dataFolder = mkdtempSync(join(tmpdir(), 'accounts-'));
/**
 * Replaced by the restart test. The helpers below therefore look it up at each call instead of
 * keeping a URL or a store.
 */
let service: Service;

/**
 * Looks straight into the store, past the rules on who may read what. Gives undefined for a
 * document that doesn't exist.
 */
const read = (path: string) => service.documents.get(path)?.fields;
const signInAs = (userId: string) => signIn(service.url, service.identity.createCustomToken(userId));
const call = (caller: Caller, name: string, payload = {}) => caller.call(`v69-${name}`, payload);

/**
 * Sends no token, because this callable has to work before anybody has signed in.
 */
async function askFlow(payload: object) {
  const answer = await fetch(`${service.url}/app/v69-getAuthenticationFlow`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ data: payload }),
  });
  return ((await answer.json()) as { result: unknown }).result;
}

beforeAll(async () => {
  // Port 0 lets the system choose a free port, which is why requests take their address from
  // `service.url`.
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool', identityProviderId: 'oidc.acme' });
  // The pool holds only the provider's id. Without this document the lookup would end in nothing
  // and no sign-in would be sent to the company.
  typedDocuments(service.documents).collection('identityProviders').set('oidc.acme', { id: 'oidc.acme', name: 'Acme' });
  make.makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Lee', username: 'Ann Lee', pools: { pool: 'standard' } });
  make.makeUser({ id: 'guest', pools: { pool: 'external' } });
  make.makeUser({ id: 'stranger' });
  // Accounts are kept apart from the user documents made above. These three differ in what they
  // can sign in with: a password, a phone number, or neither.
  service.identity.createAccount({ userId: 'ann', email: 'ann@acme.com', password: 'secret-1' });
  service.identity.createAccount({ userId: 'guest', phoneNumber: '+33639980151' });
  service.identity.createAccount({ userId: 'stranger' });
});
afterAll(async () => {
  // The folder can go only once the service has stopped using it.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

// Ann's address is found despite its capital, and the guest's number despite its spaces. Ann has a
// password and a staff role, so nothing needs resetting and the pool's provider is offered. The
// guest has no password, and `findUserProvider` skips the pool because the role there is
// `external`.
test.each([
  ['a colleague signs in through the company', { email: 'Ann@acme.com' }, { shouldResetPassword: false }, 'Acme'],
  ['a guest does not', { phoneNumber: '+33 6 39 98 01 51' }, { shouldResetPassword: true }, undefined],
  ['nobody has the address', { email: 'who@acme.com' }, false, undefined],
])('%s', async (_case, identifier, user, provider) => {
  // `linked` stays false even for Ann: her account was made with a password and doesn't list
  // `oidc.acme` among its providers.
  const flow = { user, provider: provider ? { id: 'oidc.acme', name: provider } : false, linked: false };
  expect(await askFlow(identifier)).toEqual(flow);
});

test('a newcomer gives a name, a job and an address', async () => {
  service.identity.createAccount({ userId: 'new', phoneNumber: '+33639980152' });
  const newcomer = await signInAs('new');
  // The account exists but the user document doesn't yet, so there is nothing to set a job on.
  expect(await call(newcomer, 'setUserJob', { job: 'Mason' })).toMatchObject({ status: 404 });
  // The empty last name is refused by the payload check before anything is written, so the next
  // call still creates the user rather than renaming one.
  expect(await call(newcomer, 'createUser', { firstName: 'Eva', lastName: '' })).toMatchObject({ status: 400 });
  await call(newcomer, 'createUser', { firstName: 'Eva', lastName: 'Roy' });
  expect(read('users/new')).toMatchObject({ username: 'Eva Roy', inPools: {} });
  expect(read('onboarding/new')).toEqual({ shouldShowConversationOnboarding: true, shouldShowPoolOnboarding: false });

  await call(newcomer, 'setUserJob', { job: 'Mason' });
  // A job in the person's own words is stored with `other:` in front, while a known one such as
  // `siteSupervisor` is stored as it is.
  expect(read('users/new')?.job).toBe('other:Mason');
  await call(newcomer, 'setUserJob', { job: 'siteSupervisor' });
  expect(read('users/new')?.job).toBe('siteSupervisor');

  // Gives undefined when the call succeeds, so an address accepted by mistake fails the
  // comparison.
  const codeOf = async (mail: string) => (await call(newcomer, 'setOwnMail', { mail })).error?.details?.code;
  expect(await codeOf('')).toBe('MalformedEmailAddress');
  expect(await codeOf('ann@acme.com')).toBe('MailAlreadySetOnAnotherAccount');
  // `setOwnMail` looks for an address in the caller's token, not in the account. This token was
  // issued without one, so the same caller can still correct the typo in the next call.
  expect((await call(newcomer, 'setOwnMail', { mail: 'typo@acme.com' })).result).toBeDefined();
  const { result } = await call(newcomer, 'setOwnMail', { mail: 'Eva@acme.com' });
  const again = await signIn(service.url, (result as { newAuthToken: string }).newAuthToken);
  // Eva isn't in this pool; she gets an answer because she asks about herself. The address comes
  // back in lower case.
  expect((await call(again, 'getUserContactInfos', { userId: 'new', poolId: 'pool' })).result).toMatchObject({
    email: 'eva@acme.com',
    phone: '+33639980152',
  });
  // The new token carries an address, so any further change is refused, even to the address
  // already set.
  for (const mail of ['thief@example.com', 'eva@acme.com']) {
    expect(await call(again, 'setOwnMail', { mail })).toMatchObject({ status: 403 });
  }
});

test('colleagues learn how to reach a member, guests only the name, strangers nothing', async () => {
  const ask = async (who: string, userId = 'ann') =>
    call(await signInAs(who), 'getUserContactInfos', { userId, poolId: 'pool' });
  const names = { userId: 'ann', username: 'Ann Lee', firstName: 'Ann', lastName: 'Lee' };
  expect((await ask('ann')).result).toEqual({ ...names, email: 'ann@acme.com' });
  expect((await ask('ann', 'guest')).result).toMatchObject({ phone: '+33639980151' });
  // `toEqual` demands that no address is given: an `email` with a value would fail here.
  expect((await ask('guest')).result).toEqual(names);
  // The caller's own right is checked before the person asked about. A stranger who asks gets 403,
  // while a colleague who asks about a stranger gets 404, although that user exists.
  expect(await ask('stranger')).toMatchObject({ status: 403 });
  expect(await ask('ann', 'stranger')).toMatchObject({ status: 404 });
});

test('whoever deletes their account is gone from every pool and room', async () => {
  const make = createMakers(typedDocuments(service.documents));
  make.makeUser({ id: 'leaver', pools: { pool: 'standard' } });
  make.makeRoom({ id: 'site', poolId: 'pool', memberIds: ['ann', 'leaver'], values: { responsible: ['leaver'] } });
  service.identity.createAccount({ userId: 'leaver' });
  // Signs in before the deletion, so that the last check can show that a token issued earlier
  // stops working.
  const leaver = await signInAs('leaver');

  // One room and one membership make two steps, fewer than `MOST_AT_ONCE`, so everything is gone
  // when the call answers and can be checked without waiting.
  expect(await call(leaver, 'deleteMe')).toEqual({ status: 200 });

  const paths = ['users/leaver', 'onboarding/leaver', 'poolMemberPreview-1n/pool@leaver', 'userRooms/site@leaver'];
  paths.push('roomCard-1n/site@leaver', 'planning-read-resource-1n/pool@leaver');
  // Filtering by `read` keeps the paths that still exist, so a failure names the documents left
  // behind.
  expect(paths.filter(read)).toEqual([]);
  expect(read('rooms/site')).toMatchObject({
    members: { ann: {} },
    visibleFor: ['ann', 'private'],
    record: { properties: { responsible: { value: [] } } },
  });
  expect(await call(leaver, 'identifyUser')).toMatchObject({ status: 401 });
});

test('whoever was in hundreds of rooms leaves them bit by bit, also after a restart', async () => {
  const make = createMakers(typedDocuments(service.documents));
  make.makeUser({ id: 'boss', pools: { pool: 'owner' } });
  const memberIds = ['boss', 'ann'] as const;
  // 300 rooms are far more than the 20 steps that one turn takes, so the deletion can't finish
  // within the call.
  const rooms = Array.from({ length: 300 }, (_, at) => make.makeRoom({ id: `site-${at}`, poolId: 'pool', memberIds }));
  service.identity.createAccount({ userId: 'boss' });
  const countRooms = () => rooms.filter(({ id }) => read(`userRooms/${id}@boss`)).length;

  expect(await call(await signInAs('boss'), 'deleteMe')).toEqual({ status: 200 });
  // Some rooms must still be left at this point, or the restart would have nothing to resume.
  expect(countRooms()).toBeGreaterThan(0);
  await service.close();
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  // The entry in `deletedUsers` is what carries the unfinished work over to the new service; its
  // disappearance shows that the last turn is done.
  await eventually(() => expect(typedDocuments(service.documents).collection('deletedUsers').find()).toEqual([]));
  expect([countRooms(), read('users/boss'), read('rooms/site-299')?.members]).toEqual([0, undefined, { ann: {} }]);
  // Somebody has to own the workspace.
  expect(read('poolMemberPreview-1n/pool@ann')).toMatchObject({ roles: ['own'] });
});

test.each([true, false])(
  'who signed in through a company stays while its provider vouches for them: %s',
  async (isValid) => {
    // Spies on the identity of the service now running, the one started by the test before. A
    // valid session must give `shouldLogout: false`, and an invalid one true.
    jest.spyOn(service.identity, 'isProviderSessionValid').mockReturnValue(isValid);
    expect((await call(await signInAs('ann'), 'refreshSsoConnection')).result).toEqual({ shouldLogout: !isValid });
  },
);
