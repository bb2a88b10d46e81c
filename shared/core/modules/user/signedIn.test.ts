/*
 * Runs the store, the workflows and a small screen against a started back end and follows one
 * person, Ann, through a whole session. The tests share the app and build on each other in their
 * order: the first signs Ann in, the next ones switch her pool, change roles and upload a logo,
 * and the last signs her out through an invitation and brings in Noa. Changes by others go to the
 * back end through callAs, those of this device through the store, and until waits for the state
 * they lead to. Run alone, a later test would find nobody signed in.
 */
import 'fake-indexeddb/auto';
import type { Alert } from 'platform/alerts/contract';
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { callAs } from '../../../../testing/caller';
import { eventually } from '../../../../testing/eventually';
import { makeDocuments } from '../../../../testing/makeDocuments';
import { updateInviteState } from '../app/actions';
import { PoolActions, uploadLogo } from '../pool/actions';
import { UserActions } from './actions';
import type { State } from './testApp';

/** Whoever is asked gives way. */
jest.mock('platform/alerts', () => ({
  alerts: {
    // Presses the destructive button before it returns; an alert without such a button stays
    // unanswered.
    show({ buttons }: Alert) {
      buttons.find(({ style }) => style === 'destructive')?.onPress?.();
      return () => {};
    },
  },
}));

let backEnd: BackEnd;
/**
 * Only the types of these are named here. The values are required in beforeAll, once the address
 * of the back end is in the environment.
 */
let app: ReturnType<typeof import('./testApp').startApp>;
let poolMember: typeof import('../poolMember');
let identity: typeof import('platform/identity').identity;
let i18n: typeof import('../../localisation').i18n;

/** Resolves with the first truthy value. */
async function until<Value>(read: (state: State) => Value): Promise<NonNullable<Value>> {
  // The loop has no limit of its own: a value that stays falsy, also 0 or an empty string, ends in
  // the time limit of the test.
  for (;;) {
    const value = read(app.store.getState());
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

const signInAs = async (userId: string) => {
  await identity.signInWithCustomToken(await backEnd.customToken(userId));
  // Being signed in is not enough: the tests read the user's document, which comes later.
  await until(({ user }) => user.currentUser?.id === userId);
};

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make, { collection }) => {
    make.makePool({ id: 'bridge', name: 'Bridge', language: 'fr-FR' });
    make.makePool({ id: 'tower', name: 'Tower', language: 'de-DE' });
    make.makeUser({ id: 'ann', username: 'Ann', pools: { tower: 'standard', bridge: 'standard' } });
    make.makeUser({ id: 'cara', username: 'Cara', pools: { bridge: 'owner' } });
    make.makeUser({ id: 'theo', username: 'Theo', pools: { tower: 'owner' } });
    make.makeUser({ id: 'noa', username: 'Noa' });
    // The hours set the order of the pools: bridge at 9 comes before tower at 10, though tower is
    // written first both above and below.
    const joined = (hour: number) => ({ role: 'standard', joinedAt: new Date(Date.UTC(2026, 0, 1, hour)) }) as const;
    collection('users').update('ann', { inPools: { tower: joined(10), bridge: joined(9) } });
  });
  for (const userId of ['ann', 'cara', 'theo', 'noa']) await backEnd.createAccount({ userId });

  // These read the back end's address as they load.
  process.env.EXPO_PUBLIC_BACK_END = backEnd.url;
  ({ identity } = require('platform/identity'));
  ({ i18n } = require('../../localisation'));
  poolMember = require('../poolMember');
  app = require('./testApp').startApp();
}, 60_000);
afterAll(() => backEnd.stop());

test('a person signs in, is identified, and begins in the pool joined first', async () => {
  expect(app.screen.textContent).toBe('');
  await signInAs('ann');
  await until(({ pool, user }) => pool.pools.bridge && pool.pools.tower && user.poolUsers.bridge?.cara);

  const { pool, user } = app.store.getState();
  expect(pool.locations?.map(({ poolId }) => poolId)).toEqual(['bridge', 'tower']);
  expect(pool.currentLocation).toEqual({ poolId: 'bridge', roleType: 'internal' });
  // Theo is missing, as he belongs to tower alone and the members followed so far are those of
  // bridge.
  expect(Object.keys(user.users).sort()).toEqual(['ann', 'cara']);
  await until(() => i18n.language === 'fr-FR');
  const traits = { name: 'user traits', details: expect.objectContaining({ userId: 'ann' }) };
  await eventually(async () => expect(await backEnd.sent('event')).toContainEqual(expect.objectContaining(traits)));
});

test('what is followed changes with the pool', async () => {
  app.store.dispatch(PoolActions.switchPool({ poolId: 'tower', roleType: 'internal' }));
  await until(({ user }) => user.poolUsers.tower);
  await until(() => i18n.language === 'de-DE');

  // Cara's change is made first. Once Theo's later one has arrived, her old name in the store
  // shows that the members of bridge are no longer followed.
  await callAs(backEnd, 'cara', 'createUser', { firstName: 'Carla', lastName: 'Diaz' });
  await callAs(backEnd, 'theo', 'createUser', { firstName: 'Theodor', lastName: 'Diaz' });
  await until(({ user }) => user.users.theo?.username === 'Theodor Diaz');
  expect(app.store.getState().user.users.cara?.username).toBe('Cara');

  app.store.dispatch(PoolActions.switchPool({ poolId: 'bridge', roleType: 'internal' }));
  await until(({ user }) => user.users.cara?.username === 'Carla Diaz');
});

test('a role changed by somebody else changes at once what the screens offer', async () => {
  const screenShows = (text: string) => until(() => app.screen.textContent === text);
  // The message asked about is Ann's own but 25 hours old, so a standard member is refused for the
  // time.
  await screenShows('archive: false, delete: time');
  const change = { poolId: 'bridge', memberId: 'ann', roleId: 'adm' };
  expect(await callAs(backEnd, 'theo', 'assignRole', change)).toMatchObject({ status: 403 });
  expect(await callAs(backEnd, 'cara', 'assignRole', change)).toMatchObject({ status: 200 });
  await screenShows('archive: true, delete: true');
  await callAs(backEnd, 'cara', 'assignRole', { ...change, roleId: 'std' });
  await screenShows('archive: false, delete: time');
});

test('a role given on this device shows at once, and goes away when it is refused', async () => {
  const { OfflinePoolMemberActions, OfflinePoolMemberSelectors, PoolMemberActions } = poolMember;
  const gradeOf = (id: string) => (state: State) => OfflinePoolMemberSelectors.select(id)(state as never)?.grade;
  for (const poolId of ['bridge', 'tower']) app.store.dispatch(PoolMemberActions.subscribe({ poolId }));
  await until((state) => gradeOf('bridge@cara')(state) && gradeOf('tower@theo')(state));

  jest.spyOn(console, 'warn').mockImplementation();
  app.store.dispatch(OfflinePoolMemberActions.assignRole({ id: 'bridge@ann', value: 'adm' }));
  // Read right after the dispatch, before an answer can come. The back end then refuses, as Ann is
  // a standard member, and the grade falls back.
  expect(gradeOf('bridge@ann')(app.store.getState())).toBe('administrator');
  await until((state) => gradeOf('bridge@ann')(state) === 'standard');

  // Only an owner takes that role from another one.
  await callAs(backEnd, 'cara', 'assignRole', { poolId: 'bridge', memberId: 'ann', roleId: 'own' });
  await until((state) => gradeOf('bridge@ann')(state) === 'owner');
  app.store.dispatch(OfflinePoolMemberActions.assignRole({ id: 'bridge@cara', value: 'std' }));
  // The users come from the back end, so this waits until the change was accepted there; the grade
  // below must not jump back after it.
  await until(({ user }) => user.users.cara?.pools.bridge?.role === 'standard');
  expect(gradeOf('bridge@cara')(app.store.getState())).toBe('standard');
  for (const poolId of ['bridge', 'tower']) app.store.dispatch(PoolMemberActions.unsubscribe({ poolId }));
});

test('a new logo of the pool shows at once', async () => {
  const { files } = require('platform/files') as typeof import('platform/files');
  const path = `${files.documentsDirectory}logo.jfif`;
  await files.writeText(path, 'picture');
  app.store.dispatch(uploadLogo({ poolId: 'bridge', file: { filename: 'logo.jfif', path } }));
  const logo = await until(({ pool }) => pool.pools.bridge?.logoDownloadUrl);
  // The picture is stored under the name of the file with .jpg added.
  expect(decodeURIComponent(logo)).toContain('logo.jfif.jpg');
  expect(await (await fetch(logo)).text()).toBe('picture');
});

test('an invitation signs out whoever gives way, and is joined by whoever signs in', async () => {
  const link = (await callAs(backEnd, 'theo', 'generatePoolInviteLinkForStandard', { poolId: 'tower' })).result;
  const key = String(link).split('/').at(-1) ?? '';
  app.store.dispatch(updateInviteState({ status: 'pending_check', key }));
  await until(({ user }) => user.authState === 'signedOut');
  const { app: slice, pool, user } = app.store.getState();
  // The invitation outlives the sign-out that clears the slices of user and pool.
  expect(slice.inviteState).toEqual({ status: 'valid', type: 'pool', poolId: 'tower', poolName: 'Tower', key });
  expect([user.currentUser, user.users, pool.locations, pool.pools]).toEqual([undefined, {}, undefined, {}]);
  // The actor may go a little later than the rest, and the next sign-in must not meet the old one.
  await until(({ actor }) => !actor.value);

  await signInAs('noa');
  // Whoever goes on at once must not be asked to create a workspace.
  const pools = await until(({ app, user }) => app.inviteState.status === 'joined' && user.currentUser?.pools);
  // Noa came without pools, so tower can only stem from the invitation; the pools are taken from
  // the same state that says joined.
  expect(pools).toHaveProperty('tower');
  await until(({ pool }) => pool.pools.tower && pool.currentLocation?.poolId === 'tower');

  app.store.dispatch(UserActions.disconnectUserCommand());
  await until(({ user }) => user.authState === 'signedOut');
  app.store.dispatch(updateInviteState({ status: 'pending_check', key: 'made-up' }));
  await until(({ app }) => app.inviteState.status === 'invalid');
});
