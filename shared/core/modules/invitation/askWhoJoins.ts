import { alerts } from 'platform/alerts';
import { call, delay, race, type SagaGenerator, select } from 'typed-redux-saga';
import type { RawInvitation } from '../../backend/raw/calls/members';
import { i18n, i18nReady } from '../../localisation/i18n';
import { waitFor } from '../../runtime/sagaHelpers';
import { selectCurrentUser, selectCurrentUserAuth } from '../user/selectors';

/** Whoever is signed in joins, or signs out so that somebody else does, or nobody joins. */
type Answer = 'stay' | 'change' | 'decline';

const NAME_LIMIT_MS = 5000;

/** The question goes with the workflow that asks it, such as when another invitation is opened. */
function* ask(title: string, presentName: string): SagaGenerator<Answer> {
  let end = () => {};
  const answer = new Promise<Answer>((resolve) => {
    end = alerts.show({
      title,
      isPersonal: true,
      buttons: [
        { text: i18n.t('signInByLink.stay', { username: presentName }), onPress: () => resolve('stay') },
        { text: i18n.t('signInByLink.confirm'), style: 'destructive', onPress: () => resolve('change') },
        { text: i18n.t('cancel'), style: 'cancel', onPress: () => resolve('decline') },
      ],
    });
  });
  try {
    return yield* call(() => answer);
  } finally {
    end();
  }
}

/** An invitation that opens where somebody is signed in may be for them, or for a colleague beside them. */
export function* askWhoJoins(invitation: Extract<RawInvitation, { status: 'valid' }>): SagaGenerator<Answer> {
  const auth = yield* select(selectCurrentUserAuth);
  if (!auth) return 'change';
  yield* call(() => i18nReady);
  // Their name comes soon after the start.
  yield* race([call(waitFor, selectCurrentUser), delay(NAME_LIMIT_MS)]);
  const user = yield* select(selectCurrentUser);
  const title =
    invitation.type === 'pool'
      ? i18n.t('signIn.aboutToJoinPool', { poolName: invitation.poolName })
      : i18n.t('signIn.aboutToJoinRoom', { roomName: invitation.roomName });
  return yield* call(ask, title, user?.username || auth.email || auth.phoneNumber || '');
}
