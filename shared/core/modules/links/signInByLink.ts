import { alerts } from 'platform/alerts';
import { identity } from 'platform/identity';
import { IdentityError } from 'platform/identity/identityError';
import { call, delay, put, race, select } from 'typed-redux-saga';
import { i18n, i18nReady } from '../../localisation/i18n';
import { waitFor } from '../../runtime/sagaHelpers';
import { updateInviteState } from '../app/actions';
import { PoolActions } from '../pool/actions';
import { selectPoolLocation } from '../pool/selectors';
import { UserActions } from '../user/actions';
import { selectAuthState, selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { ParsedLink } from './parseLink';

type AuthLink = Extract<ParsedLink, { route: 'Auth' }>;

/** Meanwhile the app shows nothing but a spinner, so neither wait may be endless. */
const SIGN_OUT_LIMIT_MS = 10_000;
const POOL_LIMIT_MS = 30_000;

/** Gives what the selector gives in the end, which is nothing when the time was up. */
function* waitAtMost<State, Value>(limitMs: number, selector: (state: State) => Value) {
  yield* race([call(waitFor, selector), delay(limitMs)]);
  return yield* select(selector);
}

async function askToGiveWay(): Promise<boolean> {
  await i18nReady;
  return new Promise((resolve) =>
    alerts.show({
      title: i18n.t('signInByLink.title'),
      message: i18n.t('signInByLink.message'),
      buttons: [
        { text: i18n.t('signInByLink.confirm'), style: 'destructive', onPress: () => resolve(true) },
        { text: i18n.t('cancel'), style: 'cancel', onPress: () => resolve(false) },
      ],
    }),
  );
}

/** Whoever is signed in decides whether somebody else takes their place: what they write next would be in that name. */
export function* mayTakePlace({ token }: AuthLink) {
  yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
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
    console.error('Error signin with custom token', error);
    return error instanceof IdentityError && error.code !== 'network';
  }
  if (!poolId) return true;
  // It may be a pool that the new user does not belong to.
  const location = yield* waitAtMost(POOL_LIMIT_MS, selectPoolLocation(poolId));
  if (location) yield* put(PoolActions.switchPool(location));
  return true;
}
