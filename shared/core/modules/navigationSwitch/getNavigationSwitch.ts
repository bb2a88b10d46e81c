import { select } from 'typed-redux-saga';
import { selectInviteState } from '../app/selectors';
import type { AppSlice, NavigationSwitch } from '../app/types';
import { selectCurrentPool } from '../pool/selectors';
import type { PoolSlice } from '../pool/types';
import {
  selectAuthState,
  selectCurrentUser,
  selectCurrentUserAtLeastStandard,
  selectCurrentUserAuth,
  selectOnboardingState,
} from '../user/selectors';
import type { UserSlice } from '../user/types';

type State = AppSlice & PoolSlice & UserSlice;

/** The first question that the user or their pool has not answered yet. */
function findOnboardingStep(state: State, isOnboarding: boolean): NavigationSwitch | undefined {
  const pool = selectCurrentPool(state);
  if (!pool) return undefined;
  const auth = selectCurrentUserAuth(state);
  const isCreator = pool.creatorId === auth?.uid;
  // Meanwhile the user may have joined another pool, about which others are asked.
  const shouldShowPoolOnboarding = isOnboarding && isCreator;
  const hasJob = Boolean(selectCurrentUser(state)?.job);

  if (shouldShowPoolOnboarding && !pool.companyInfos.industry) return 'onboarding-need-company-industry';
  if (!hasJob && selectCurrentUserAtLeastStandard(pool.id)(state)) return 'onboarding-need-job';
  if (shouldShowPoolOnboarding && !pool.companyInfos.size) return 'onboarding-need-company-size';
  if (isCreator && !auth?.email) return 'onboarding-need-email';
  if (shouldShowPoolOnboarding && !pool.acquisitionInfos.source) return 'onboarding-need-acquisition-source';
  return shouldShowPoolOnboarding ? 'onboarding-invite-to-pool' : 'ok';
}

function selectStepOfSignedInUser(state: State): NavigationSwitch | undefined {
  const user = selectCurrentUser(state);
  const onboarding = selectOnboardingState(state);
  if (!user || !onboarding) return undefined;
  if (!user.username) return 'need-username';
  const { status } = selectInviteState(state);
  if (status === 'valid') return undefined;
  if (status === 'joined') return 'invite-congrats';
  if (!user.pools) return 'loading';
  if (Object.keys(user.pools).length === 0) return 'signed-in-no-workspace';
  return findOnboardingStep(state, onboarding.shouldShowPoolOnboarding);
}

/** Whoever has the app, or is about to get it, reads there that an invitation has ended. They keep their work and place. */
function selectIsInApp(state: State): boolean {
  if (selectAuthState(state) !== 'signedIn') return false;
  const step = selectStepOfSignedInUser(state);
  return step === undefined || step === 'loading' || step === 'ok';
}

function selectNextNavigationSwitch(state: State): NavigationSwitch | undefined {
  if (selectInviteState(state).status === 'invalid' && !selectIsInApp(state)) return 'invalid-invitation';
  switch (selectAuthState(state)) {
    case 'loading':
      return 'loading';
    case 'signedOut':
      return 'signed-out';
    case 'signedIn':
      return selectStepOfSignedInUser(state);
  }
}

/** Which root stack to show now. Nothing while that can't be told: the present one then stays. */
export function* getNavigationSwitch() {
  return yield* select(selectNextNavigationSwitch);
}
