/*
 * Wires the app-wide actions to the workflows that answer them. `appSagas` first registers its
 * watchers, then spawns the independent roots and finally calls the setup of the language service.
 * Actions about the user, pools or an invitation lead to a new calculation of the navigation
 * switch, whose result goes back into the state as an action of its own.
 */
import { productAnalytics } from 'platform/analytics';
import { call, put, select, spawn, take, takeEvery, takeLatest } from 'typed-redux-saga';
import { AppStateActions, selectNavigationSwitch, updateInviteState } from '../../modules/app';
import { initialVerifyInvitationLinkSaga, userConnectedSaga } from '../../modules/invitation';
import { firebaseLanguageService } from '../../modules/language';
import { deepLinkSagas, dynamicLinkSagas } from '../../modules/links';
import { LoginActions } from '../../modules/login';
import { MemoryStateActions } from '../../modules/memory';
import { getNavigationSwitch } from '../../modules/navigationSwitch';
import { trackMessageQueueCountSaga } from '../../modules/offlineMessage';
import { PoolStateActions } from '../../modules/pool/actions';
import { pushNotificationSagas } from '../../modules/supportChat';
import { UserActions, UserStateActions } from '../../modules/user/actions';
import { trackEvent } from '../../runtime/analytics';
import { appStateSaga } from './appState';
import { splashSaga } from './splash';
import { updateCheckSaga } from './updateCheck';

/** Everything that can change which root stack the interface shows. */
const navigationSwitchTriggers = [
  PoolStateActions.setPools,
  UserActions.userConnectedToFirebase,
  UserActions.userDisconnectedFromFirebase,
  UserStateActions.loggedUserReceived,
  UserStateActions.setCurrentUserOnboardingState,
  UserStateActions.updateCurrentUserOnboardingState,
  updateInviteState,
  PoolStateActions.setPoolLocation,
  MemoryStateActions.setSSOElevationSkipped,
  UserActions.refreshAuth,
];

/**
 * Leaves the stored switch as it is when the calculation gives nothing. The action put here is not
 * among the triggers, so it does not start another round.
 */
function* updateNavigationSwitchSaga() {
  const navigationSwitch = yield* call(getNavigationSwitch);
  if (navigationSwitch) yield* put(AppStateActions.setNavigationSwitch(navigationSwitch));
}

/** A hint is worth remembering only once the sign-in that it belongs to succeeded. */
function* rememberLoginHintSaga({ payload }: ReturnType<typeof LoginActions.tryLoginHint>) {
  // Waits for the next connection, however late. `takeLatest` in `appSagas` cancels this wait when
  // a newer hint comes, so only the last hint tried is saved.
  yield* take(UserActions.userConnectedToFirebase);
  yield* put(LoginActions.saveLastCredentialHint(payload));
}

function* nestedAppSagas() {
  for (const root of [
    appStateSaga,
    updateCheckSaga,
    pushNotificationSagas,
    splashSaga,
    dynamicLinkSagas,
    deepLinkSagas,
    trackMessageQueueCountSaga,
  ]) {
    // Detached, so that a root that fails takes down neither the others nor `appSagas`.
    yield* spawn(root);
  }
}

export function* appSagas() {
  yield* takeEvery(navigationSwitchTriggers, updateNavigationSwitchSaga);
  yield* takeEvery(UserActions.userDisconnectedFromFirebase, function* () {
    yield* call(productAnalytics.resetTrackContext);
  });
  yield* takeEvery(updateInviteState, initialVerifyInvitationLinkSaga);
  // Putting the invite state sets off two watchers registered above: the one for the navigation
  // switch and the one that verifies the invitation.
  yield* takeEvery(UserActions.disconnectUserCommand, function* () {
    // Who goes back to correct a mistyped number is still invited, even if the first sign-in has just succeeded.
    if ((yield* select(selectNavigationSwitch)) !== 'signed-out') yield* put(updateInviteState({ status: 'unknown' }));
  });
  yield* takeEvery(UserActions.disconnectUserCommand, function* () {
    yield* call(trackEvent, { eventName: 'User Sign Out Success' });
  });
  yield* takeEvery(UserActions.userConnectedToFirebase, userConnectedSaga);
  yield* takeLatest(LoginActions.tryLoginHint, rememberLoginHintSaga);
  yield* spawn(nestedAppSagas);
  // Comes last, so that the watchers are in place before the setup runs. The pair passes the
  // service as `this`. An error thrown here would end the watchers attached to this workflow, but
  // not the spawned roots.
  yield* call([firebaseLanguageService, firebaseLanguageService.setupAndSubscribe]);
}
