/*
 * Turns identity reports into connect and disconnect events and keeps one workflow running for the
 * connected user. That workflow introduces the user to the outside services while it follows the
 * user's document and onboarding state, all under the same list of ending actions. When one user
 * replaces another, the disconnect event has to go first: it ends the running workflow, and only
 * then can takeLeading accept the next connect event. Signing out goes the other way round, from
 * the command to the identity service, whose report then reaches the store through the listener.
 */
import { productAnalytics } from 'platform/analytics';
import { applicationShell } from 'platform/applicationShell';
import { identity } from 'platform/identity';
import type { SignedInIdentity } from 'platform/identity/contract';
import { buffers, eventChannel } from 'redux-saga';
import { all, call, put, race, select, spawn, take, takeEvery, takeLeading } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { Firestore } from '../../../backend/documents';
import type { CurrentUser, UserOnboardingState } from '../../../domain/user';
import { firebaseAnalytics } from '../../../runtime/analytics';
import { errorReporting } from '../../../runtime/errorReporting';
import { DatadogService } from '../../../runtime/monitoring';
import { waitWhileRestoring } from '../../../runtime/persistence';
import { PersistentLogger } from '../../../runtime/persistentLogger';
import { forceFirestoreLongPolling } from '../../app/actions';
import { selectNavigationSwitch } from '../../app/selectors';
import { type FlagUser, LaunchDarklyService } from '../../featureFlag/launchDarklyService';
import { selectIsTourUntold } from '../../memory/selectors';
import { UserActions, UserStateActions } from '../actions';
import { followUntil } from '../follow';
import { selectCurrentUserAuth, selectCurrentUserId, selectOnboardingFetched } from '../selectors';
import type { UserAuth } from '../types';

const endOfConnection = [UserActions.userDisconnectedFromFirebase, forceFirestoreLongPolling];

/** Turns what the authentication service reports into the two events that the whole store follows. */
export function* firebaseAuthListenerSaga() {
  // The buffer keeps reports that arrive while the loop is busy with its puts. An event channel
  // without a buffer drops whatever comes when nobody is taking.
  const reports = eventChannel<SignedInIdentity | null>(
    (report) => identity.onIdentityChange(report),
    buffers.expanding(),
  );
  for (;;) {
    const user = yield* take(reports);
    // Selected anew for each report. With 'ann' in the store, a report for 'bob' puts disconnect
    // and then connect, one for 'ann' puts connect alone, and one without a user puts disconnect
    // alone.
    const previousId = yield* select(selectCurrentUserId);
    // A sign-in can take the place of another. Nothing of the one user may be left to the other.
    if (!user || (previousId && previousId !== user.uid)) yield* put(UserActions.userDisconnectedFromFirebase());
    if (!user) continue;
    const { uid, email, phoneNumber } = user;
    yield* put(UserActions.userConnectedToFirebase({ userAuth: { uid, email, phoneNumber } }));
  }
}

/** Nobody waits for flags: without network there may be none for long. */
function setFlagUser(user: FlagUser | null): void {
  LaunchDarklyService.setUser(user).catch(console.error);
}

/** Tells the outside services whose device this is. */
function* introduceUserSaga(userAuth: UserAuth) {
  const { uid } = userAuth;
  try {
    yield* call(applicationShell.untilFirstScreen);
    // The wait for the first screen leaves time for a sign-out or another sign-in, so the store
    // must still hold this same user.
    if ((yield* select(selectCurrentUserAuth))?.uid !== uid) return;
    yield* call([firebaseAnalytics, firebaseAnalytics.setUserProperties], { user_uid: uid });
    yield* call([productAnalytics, productAnalytics.identify], uid);
    // This promise and the next are not yielded, so the surrounding try would miss their
    // rejections. Each needs its own catch.
    productAnalytics.updatePermissions().catch(console.error);
    Api.identifyUser().catch(console.error);
    yield* call([DatadogService, DatadogService.setUser], { id: uid });
    setFlagUser({ user: { id: uid }, auth: userAuth });
    errorReporting.setUserId(uid);
  } catch (error) {
    // An error that got out of here would make the all effect cancel both followers too.
    console.error('Cannot init analytics', uid, error);
  }
}

type CurrentUserReport = { user: CurrentUser; isBlockedByFirewall: boolean };

function* receiveCurrentUser({ user, isBlockedByFirewall }: CurrentUserReport) {
  if (isBlockedByFirewall) {
    // This action is in endOfConnection as well, so it also ends the race around
    // introduceUserSaga.
    yield* put(forceFirestoreLongPolling());
    return;
  }
  // A user without the debug field counts as false, which turns persistence off again.
  PersistentLogger.setPersistenceEnabled(user.debug === true).catch(console.error);
  yield* put(UserStateActions.loggedUserReceived(user));
}

function* followCurrentUser() {
  yield* followUntil<CurrentUserReport>(
    endOfConnection,
    (deliver) =>
      Firestore.subscribeToCurrentUser((user, isBlockedByFirewall) => deliver({ user, isBlockedByFirewall })),
    receiveCurrentUser,
  );
}

function* receiveCurrentUserOnboardingState(onboarding: UserOnboardingState | null) {
  const navigationSwitch = yield* select(selectNavigationSwitch);
  const isFetched = yield* select(selectOnboardingFetched);
  // Whoever creates a workspace has set this state on the device, and it has to last until the final step is done.
  if (navigationSwitch === 'onboarding-invite-to-pool' && isFetched) return;
  yield* put(UserStateActions.setCurrentUserOnboardingState(onboarding));
  if (!onboarding?.shouldShowConversationOnboardingButton) return;
  // Before the restore the flag might still have its initial value, and an acknowledgement left
  // over from an earlier run would be missed.
  yield* waitWhileRestoring('sharedMemory');
  // The back end still wants the button shown although it was acknowledged on this device.
  // Acknowledging once more hides it and repeats the call.
  if (yield* select(selectIsTourUntold)) yield* put(UserActions.acknowledgeConversationOnboarding());
}

function* followOnboarding(userId: string) {
  yield* followUntil<UserOnboardingState | null>(
    endOfConnection,
    (deliver) => Firestore.subscribeToUserOnboardingState(userId, (state) => deliver(state ?? null)),
    receiveCurrentUserOnboardingState,
  );
}

export function* subscribeToCurrentUserSaga({ payload }: ReturnType<typeof UserActions.userConnectedToFirebase>) {
  const { userAuth } = payload;
  try {
    yield* all([
      // Outside services may take long. The next person doesn't wait for them.
      race([call(introduceUserSaga, userAuth), take(endOfConnection)]),
      call(followCurrentUser),
      call(followOnboarding, userAuth.uid),
    ]);
  } catch (error) {
    console.error('subscribeToCurrentUser error', error);
  }
}

export function* disconnectFirebaseSaga() {
  try {
    // If this fails, the two steps below are skipped, and monitoring and flags keep their user.
    yield* call([identity, identity.signOut]);
    yield* call([DatadogService, DatadogService.setUser], null);
    setFlagUser(null);
  } catch {
    // Whoever is still signed in sees that they are.
  }
}

function* updateLaunchDarklySaga({ payload }: ReturnType<typeof UserStateActions.loggedUserReceived>) {
  const auth = yield* select(selectCurrentUserAuth);
  if (auth) setFlagUser({ user: payload, auth });
}

export function* authSagas() {
  yield* spawn(firebaseAuthListenerSaga);
  // A repeated connect event for the same user is dropped while the workflow runs, so nothing is
  // subscribed twice.
  yield* takeLeading(UserActions.userConnectedToFirebase, subscribeToCurrentUserSaga);
  yield* takeLeading(UserActions.disconnectUserCommand, disconnectFirebaseSaga);
  yield* takeEvery(UserStateActions.loggedUserReceived, updateLaunchDarklySaga);
}
