import { identity } from 'platform/identity';
import { links } from 'platform/links';
import type { DynamicLink } from 'platform/links/contract';
import { storage } from 'platform/storage';
import { buffers, eventChannel } from 'redux-saga';
import { call, delay, put, race, select, spawn, takeEvery } from 'typed-redux-saga';
import { sha1 } from '../../runtime/digests/sha1';
import { waitFor } from '../../runtime/sagaHelpers';
import { AppStateActions, updateInviteState } from '../app/actions';
import { selectInviteState } from '../app/selectors';
import type { AppSlice } from '../app/types';
import { PoolActions } from '../pool/actions';
import { selectPoolLocation } from '../pool/selectors';
import { UserActions } from '../user/actions';
import { selectAuthState, selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { type ParsedLink, parseLink } from './parseLink';

type AuthLink = Extract<ParsedLink, { route: 'Auth' }>;
type Act = (link: string, utmParameters?: DynamicLink['utmParameters']) => Generator;

/** Meanwhile the app shows nothing but a spinner, so neither wait may be endless. */
const SIGN_OUT_LIMIT_MS = 10_000;
const POOL_LIMIT_MS = 30_000;

/** Gives what the selector gives in the end, which is nothing when the time was up. */
function* waitAtMost<State, Value>(limitMs: number, selector: (state: State) => Value) {
  yield* race([call(waitFor, selector), delay(limitMs)]);
  return yield* select(selector);
}

function* signInSaga({ token, poolId }: AuthLink) {
  // Whoever is signed in leaves first, even the same person. A sign-out that ended later would take the new one along.
  yield* put(UserActions.disconnectUserCommand());
  const isSignedOut = yield* waitAtMost(
    SIGN_OUT_LIMIT_MS,
    (state: UserSlice) => selectAuthState(state) === 'signedOut',
  );
  try {
    if (!isSignedOut) throw new Error('The previous user is still signed in');
    yield* call([identity, identity.signInWithCustomToken], token);
  } catch (error) {
    console.error('Error signin with custom token', error);
    return;
  }
  if (!poolId) return;
  // It may be a pool that the new user does not belong to.
  const location = yield* waitAtMost(POOL_LIMIT_MS, selectPoolLocation(poolId));
  if (location) yield* put(PoolActions.switchPool(location));
}

/** The check of the invitation always moves its state on, to whatever it finds. */
function* checkInvitationSaga(key: string) {
  yield* put(updateInviteState({ status: 'pending_check', key }));
  yield* waitFor((state: AppSlice) => {
    const invitation = selectInviteState(state);
    return invitation.status !== 'pending_check' || invitation.key !== key;
  });
}

function* showSpinnerDuring(work: () => Generator) {
  yield* put(AppStateActions.setIsHandlingDeepLink({ isHandlingDeepLink: true }));
  try {
    yield* call(work);
  } finally {
    yield* put(AppStateActions.setIsHandlingDeepLink({ isHandlingDeepLink: false }));
  }
}

/** Does what a link asks for. Links to screens are the navigation's business. */
export function* handleDeepLink(link: string, utmParameters?: DynamicLink['utmParameters']) {
  const parsed = parseLink(link, utmParameters);
  switch (parsed?.route) {
    case 'Auth':
      return yield* showSpinnerDuring(() => signInSaga(parsed));
    case 'Invite':
      return yield* showSpinnerDuring(() => checkInvitationSaga(parsed.key));
    case 'Utm':
      yield* put(AppStateActions.setUtmParams(parsed.utmParams));
  }
}

/** Who came in by the link that started the app. */
const START_LINK_KEY = 'startLinkDone';
const readLinkDone = () => storage.getItem<string>(START_LINK_KEY).catch(console.error);

/**
 * Does what the link that started the app asks for, once for each person: Android hands it over again whenever the app
 * comes back after its process ended, and whoever came in by it would be signed out.
 */
function* handleStartLink(link: string, utmParameters?: DynamicLink['utmParameters']) {
  const parsed = parseLink(link, utmParameters);
  if (parsed?.route !== 'Auth' && parsed?.route !== 'Invite') return yield* handleDeepLink(link, utmParameters);

  // The link may hold a token, which is not to be found on the device.
  const describeDone = (userId: string) => sha1(`${userId} ${link}`);
  yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
  const presentId = yield* select(selectCurrentUserId);
  if (presentId && (yield* call(readLinkDone)) === describeDone(presentId)) return;

  yield* handleDeepLink(link, utmParameters);
  const userId = yield* waitFor((state: AppSlice & UserSlice) => {
    const invitation = selectInviteState(state);
    const isIn = parsed.route === 'Auth' || (invitation.status === 'joined' && invitation.key === parsed.key);
    return isIn && selectCurrentUserId(state);
  });
  yield* call([storage, storage.setItem], START_LINK_KEY, describeDone(userId));
}

function* handleDynamicLink(link: DynamicLink, act: Act) {
  // A developer's screen shows this text, which is no place for the token of a sign-in.
  const text = JSON.stringify(link, null, 2).replace(/([?&]token=)[^&#"]*/g, '$1…');
  yield* put(AppStateActions.setDynamicLinkForDebug(text));
  yield* act(link.url, link.utmParameters);
}

/** Handles the link that started the app, and each one that comes while it runs, none waiting for another. */
function* followLinks<Link extends NonNullable<unknown>>(
  getInitial: () => Promise<Link | null>,
  listen: (listener: (link: Link) => void) => () => void,
  handle: (link: Link, act: Act) => Generator,
) {
  yield* spawn(function* () {
    const link = yield* call(getInitial);
    if (link) yield* handle(link as Link, handleStartLink);
  });
  yield* spawn(function* () {
    yield* takeEvery(eventChannel<Link>(listen, buffers.expanding()), (link) => handle(link, handleDeepLink));
  });
}

export function* deepLinkSagas() {
  yield* followLinks(links.getInitialUrl, links.onUrl, (url, act) => act(url));
}

export function* dynamicLinkSagas() {
  yield* followLinks(links.getInitialDynamicLink, links.onDynamicLink, handleDynamicLink);
}
