/*
 * Checks which root stack is chosen for a given state. Each case names only what differs from a
 * user with nothing left to answer; a full state is built from that, and the saga runs on it
 * without a store. Many cases leave several questions open at once, which pins down the order in
 * which they are asked.
 */
import { runSaga } from 'redux-saga';
import type { Pool } from '../../domain/pool';
import type { CurrentUser, UserOnboardingState } from '../../domain/user';
import type { InviteState } from '../app/types';
import type { PoolState } from '../pool/types';
import type { UserState } from '../user/types';
import { getNavigationSwitch } from '.';

jest.mock('platform/identity', () => ({ identity: {} }));

const standard = { role: 'standard', joinedAt: new Date(0) } as const;
const external = { role: 'external', joinedAt: new Date(0) } as const;

/** Somebody with nothing left to answer. */
const settled = {
  invite: 'unknown' as InviteState['status'],
  authState: 'signedIn' as UserState['authState'],
  email: 'ann@site.com' as string | null,
  hasUser: true,
  username: 'Ann',
  job: 'siteSupervisor' as CurrentUser['job'],
  pools: { site: standard } as CurrentUser['pools'],
  /** Whether the questions about the pool are to be asked. Absent before the back end has told. */
  asksAboutPool: false as boolean | undefined,
  hasPool: true,
  creatorId: 'ann',
  companyInfos: { industry: 'construction', size: '<5' } as Pool['companyInfos'],
  source: 'google' as string | undefined,
};

/**
 * The casts above widen the fields, so that a case may also set them to undefined or to another
 * status.
 */
type Situation = typeof settled;

function describeState(given: Partial<Situation>) {
  // A field given as undefined overrides the settled one, which is how a case takes something
  // away: with "job: undefined" the job is missing, not "siteSupervisor". The rest, ofPool,
  // describes the pool.
  const { invite, authState, email, hasUser, username, job, pools, asksAboutPool, ...ofPool } = {
    ...settled,
    ...given,
  };
  const createdAt = new Date(0);
  // Shown only if asksAboutPool is given: when it's undefined, the user below gets no onboarding
  // state at all.
  const shown: UserOnboardingState = {
    shouldShowConversationOnboardingButton: false,
    shouldShowPoolOnboarding: asksAboutPool === true,
  };
  const user: Partial<UserState> = {
    authState,
    userAuth: { uid: 'ann', email, phoneNumber: null },
    currentUser: hasUser ? { id: 'ann', username, job, pools, createdAt } : undefined,
    onboarding: asksAboutPool === undefined ? undefined : { fetched: true, state: shown },
  };
  const site: Pool = {
    id: 'site',
    name: 'Site',
    creatorId: ofPool.creatorId,
    timeZone: 'Europe/Paris',
    companyInfos: ofPool.companyInfos,
    acquisitionInfos: { source: ofPool.source },
  };
  // The location names the pool even when the pool itself is absent, as while its document is
  // still loading.
  const pool: Partial<PoolState> = {
    currentLocation: { poolId: 'site', roleType: 'internal' },
    pools: ofPool.hasPool ? { site } : {},
  };
  return { app: { inviteState: { status: invite } }, user, pool };
}

const asked = { asksAboutPool: true };

// Where two answers are missing, the expected one is asked first: without industry and job it's
// the industry, without size and email the size. An undefined result means that the present stack
// stays. The guest passes without a job because an external role is below standard and somebody
// else created the pool; with "ann" as the creator, a missing email would still be asked for.
test.each<[string, Partial<Situation>, string | undefined]>([
  ['an invalid invitation comes before everything', { invite: 'invalid', authState: 'loading' }, 'invalid-invitation'],
  ['but for somebody who has the app', { invite: 'invalid' }, 'ok'],
  ['and for somebody whose app is still coming', { invite: 'invalid', hasPool: false }, undefined],
  ['not for somebody without a workspace', { invite: 'invalid', pools: {} }, 'invalid-invitation'],
  ['authentication loading', { authState: 'loading' }, 'loading'],
  ['signed out', { authState: 'signedOut' }, 'signed-out'],
  ['no user document yet', { hasUser: false }, undefined],
  ['no onboarding state yet', { asksAboutPool: undefined }, undefined],
  ['no name, even with an invitation', { username: '', invite: 'valid' }, 'need-username'],
  ['joining', { invite: 'valid' }, undefined],
  ['joined', { invite: 'joined', pools: {} }, 'invite-congrats'],
  ['pools not known', { pools: undefined }, 'loading'],
  ['no pool', { pools: {} }, 'signed-in-no-workspace'],
  ['current pool not there yet', { hasPool: false }, undefined],
  ['no industry', { ...asked, companyInfos: {}, job: undefined }, 'onboarding-need-company-industry'],
  ['no job', { ...asked, companyInfos: { industry: 'construction' }, job: undefined }, 'onboarding-need-job'],
  ['no job, without questions about the pool', { job: undefined }, 'onboarding-need-job'],
  ['a guest needs no job', { job: undefined, pools: { site: external }, creatorId: 'bob' }, 'ok'],
  ['no size', { ...asked, companyInfos: { industry: 'construction' }, email: null }, 'onboarding-need-company-size'],
  ['a creator without address', { email: null }, 'onboarding-need-email'],
  ['a member without address', { email: null, creatorId: 'bob' }, 'ok'],
  ['no source', { ...asked, source: undefined }, 'onboarding-need-acquisition-source'],
  ['all answered', asked, 'onboarding-invite-to-pool'],
  ['questions about a pool that somebody else created', { ...asked, companyInfos: {}, creatorId: 'bob' }, 'ok'],
  ['questions that are not to be asked', { companyInfos: {}, source: undefined }, 'ok'],
])('%s', (_case, situation, expected) => {
  // The saga does nothing but select, so it has finished by the time runSaga returns, and its
  // result can be read without waiting.
  const task = runSaga({ getState: () => describeState(situation) }, getNavigationSwitch);
  expect(task.result()).toBe(expected);
});
