/*
 * Passes on to the support chat who signs in or out, what is known of the user, the device's push
 * tokens and each return to the app. The calls are started and not waited for, and each has its
 * own catch, so that a rejection is logged while the watchers go on.
 */
import { applicationShell } from 'platform/applicationShell';
import { push } from 'platform/push';
import { supportChat } from 'platform/supportChat';
import { call, takeEvery } from 'typed-redux-saga';
import { UserActions, UserStateActions } from '../user/actions';
import type { UserAuth } from '../user/types';
import { intercom } from './intercom';

function updateUser({ payload }: ReturnType<typeof UserStateActions.loggedUserReceived>): void {
  const { username, firstName = '', lastName = '' } = payload;
  if (username) intercom.updateUser({ username, firstName, lastName }).catch(console.error);
}

async function initializeUser({ uid, email, phoneNumber }: UserAuth): Promise<void> {
  // The login has to come first, as the contact details belong to the user it names. Its failure
  // is caught inside, so they are sent even then.
  await intercom.initializeForUser({ userId: uid });
  await intercom.updateUserAuth({ email: email ?? '', phone: phoneNumber ?? '' });
}

/** The support chat knows who is signed in. No workflow waits for it, nor does any of its failures end one. */
export function* intercomSaga() {
  yield* takeEvery(UserStateActions.loggedUserReceived, updateUser);
  yield* takeEvery(UserActions.userDisconnectedFromFirebase, () => {
    intercom.resetSession().catch(console.error);
  });
  yield* takeEvery(UserActions.userConnectedToFirebase, ({ payload }) => {
    initializeUser(payload.userAuth).catch(console.error);
  });
}

function listenForSupportMessages(): void {
  let lastToken: string | undefined;
  push.onDeviceToken((token) => {
    // Compared with the last token only: one, two, one would be sent three times.
    if (token === lastToken) return;
    lastToken = token;
    supportChat.sendDeviceToken(token).catch(console.error);
  });
  applicationShell.onActiveChange((isActive) => {
    if (isActive) supportChat.handlePendingPushMessage().catch(console.error);
  });
}

/** The support team's answers reach the phone as notifications too. */
export function* pushNotificationSagas() {
  // Ends as soon as both listeners are registered; they go on without the saga. A second run would
  // register them twice.
  yield* call(listenForSupportMessages);
}
