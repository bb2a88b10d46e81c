import { alerts } from 'platform/alerts';
import { identity } from 'platform/identity';
import { IdentityError } from 'platform/identity/identityError';
import { call, delay, put, race, select } from 'typed-redux-saga';
import { i18n, i18nReady } from '../../localisation/i18n';
import { waitFor } from '../../runtime/sagaHelpers';
import { showError } from '../alert/actions';
import { updateInviteState } from '../app/actions';
import { PoolActions } from '../pool/actions';
import { selectPoolLocation } from '../pool/selectors';
import { UserActions } from '../user/actions';
import { selectAuthState, selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { ParsedLink } from './parseLink';

type AuthLink = Extract<ParsedLink, { route: 'Auth' }>;

/** Until then whoever is signed in sees nothing of the link. On a slow network each answer takes a dozen seconds. */
const CHECK_LIMIT_MS = 30_000;
/** Meanwhile the app shows nothing but a spinner, so neither wait may be endless. */
const SIGN_OUT_LIMIT_MS = 10_000;
const POOL_LIMIT_MS = 30_000;

/** Gives what the selector gives in the end, which is nothing when the time was up. */
function* waitAtMost<State, Value>(limitMs: number, selector: (state: State) => Value) {
  yield* race([call(waitFor, selector), delay(limitMs)]);
  return yield* select(selector);
}

let declineEarlier = () => {};

/** Of several links, the latest is asked about. */
async function askToGiveWay(): Promise<boolean> {
  await i18nReady;
  declineEarlier();
  return new Promise((resolve) => {
    const end = alerts.show({
      title: i18n.t('signInByLink.title'),
      message: i18n.t('signInByLink.message'),
      buttons: [
        { text: i18n.t('signInByLink.confirm'), style: 'destructive', onPress: () => resolve(true) },
        { text: i18n.t('cancel'), style: 'cancel', onPress: () => resolve(false) },
      ],
    });
    declineEarlier = () => {
      end();
      resolve(false);
    };
  });
}

/** Says why a link brings nobody in, and answers whether it never will. */
export function* explainFailure(error: unknown) {
  console.error('Error signin with custom token', error);
  const isFinal = error instanceof IdentityError && error.code !== 'network';
  yield* call(() => i18nReady);
  yield* put(showError({ title: i18n.t(isFinal ? 'verifyLinkInvalid' : 'serverError') }));
  return isFinal;
}

const check = (token: string): Promise<unknown> =>
  identity.checkCustomToken(token).then(
    () => undefined,
    (error) => error,
  );

/** Nobody is signed out for a link that brings nobody in, because it is too old or the network silent. */
export function* findObstacle({ token }: AuthLink) {
  yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
  if (!(yield* select(selectCurrentUserId))) return undefined;
  const { obstacle, isTooLate } = yield* race({ obstacle: call(check, token), isTooLate: delay(CHECK_LIMIT_MS) });
  return isTooLate ? new IdentityError('network', 'No answer in time') : obstacle;
}

/** Whoever is signed in decides whether somebody else takes their place: what they write next would be in that name. */
export function* mayTakePlace({ token }: AuthLink) {
  const presentId = yield* select(selectCurrentUserId);
  return !presentId || presentId === identity.readTokenOwner(token) || (yield* call(askToGiveWay));
}

/** Answers whether the link has had its say. Without network it hasn't. */
export function* signInSaga({ token, poolId }: AuthLink) {
  // Whoever is signed in leaves first, even the same person. A sign-out that ended later would take the new one along.
  yield* put(UserActions.disconnectUserCommand());
  // An invitation that was still to be followed wasn't for the one who comes.
  yield* put(updateInviteState({ status: 'unknown' }));
  const isSignedOut = yield* waitAtMost(
    SIGN_OUT_LIMIT_MS,
    (state: UserSlice) => selectAuthState(state) === 'signedOut',
  );
  try {
    if (!isSignedOut) throw new Error('The previous user is still signed in');
    yield* call([identity, identity.signInWithCustomToken], token);
  } catch (error) {
    return yield* explainFailure(error);
  }
  if (!poolId) return true;
  // It may be a pool that the new user does not belong to.
  const location = yield* waitAtMost(POOL_LIMIT_MS, selectPoolLocation(poolId));
  if (location) yield* put(PoolActions.switchPool(location));
  return true;
}
