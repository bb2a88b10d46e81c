import { links } from 'platform/links';
import type { DynamicLink } from 'platform/links/contract';
import { buffers, eventChannel } from 'redux-saga';
import { call, put, race, type SagaGenerator, select, spawn, take, takeEvery } from 'typed-redux-saga';
import { i18n } from '../../localisation/i18n';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { showInfo } from '../alert/actions';
import { AppStateActions, updateInviteState } from '../app/actions';
import { selectInviteState, selectIsInternetReachable } from '../app/selectors';
import { INVITATION_KEY } from '../app/state';
import type { AppSlice } from '../app/types';
import { changeRoomUsersRequest } from '../room/actions';
import { selectAuthState, selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { parseLink } from './parseLink';
import { explainFailure, findObstacle, mayTakePlace, signInSaga } from './signInByLink';
import { comesAgainByItself, forgetStartLinks, isStartLinkDone, rememberStartLink } from './startLinks';

type Act = (link: string, utmParameters?: DynamicLink['utmParameters']) => Generator;

/** The check of the invitation always moves its state on, to whatever it finds. Answers whether it came to an end. */
function* checkInvitationSaga(key: string) {
  yield* call(waitForRestored, INVITATION_KEY);
  yield* put(updateInviteState({ status: 'pending_check', key }));
  yield* waitFor((state: AppSlice) => {
    const invitation = selectInviteState(state);
    return invitation.status !== 'pending_check' || invitation.key !== key;
  });
  const invitation = yield* select(selectInviteState);
  return invitation.status !== 'unknown' || invitation.isDeclined === true;
}

const { setIsHandlingDeepLink } = AppStateActions;

/** A later link takes the place of one that is still at work, which then has had its say. */
function* showSpinnerDuring(work: () => SagaGenerator<boolean>) {
  yield* put(setIsHandlingDeepLink({ isHandlingDeepLink: true }));
  let isReplaced = false;
  try {
    const [isDone, laterLink] = yield* race([call(work), take(setIsHandlingDeepLink)]);
    isReplaced = laterLink !== undefined;
    return isReplaced || Boolean(isDone);
  } finally {
    if (!isReplaced) yield* put(setIsHandlingDeepLink({ isHandlingDeepLink: false }));
  }
}

/** Nobody is signed out for a link that can't bring anybody in. */
function* isOnline() {
  const isReachable = yield* select(selectIsInternetReachable);
  if (!isReachable) {
    yield* put(showInfo({ title: i18n.t('offlineDefaultTitle'), message: i18n.t('offlineDefaultMessage') }));
  }
  return isReachable;
}

function* followInvitation(key: string) {
  // Whoever is in the app may say "no", and goes on with what they were doing. The spinner would end it.
  if (yield* select(selectCurrentUserId)) return yield* checkInvitationSaga(key);
  return yield* showSpinnerDuring(() => checkInvitationSaga(key));
}

/** Does what a link asks for, and answers whether it has had its say. Links to screens are the navigation's business. */
export function* handleDeepLink(link: string, utmParameters?: DynamicLink['utmParameters']) {
  const parsed = parseLink(link, utmParameters);
  switch (parsed?.route) {
    case 'Auth': {
      if (!(yield* isOnline())) return false;
      const obstacle = yield* findObstacle(parsed);
      if (obstacle) return yield* explainFailure(obstacle);
      // A "no" holds until somebody opens the link again.
      if (!(yield* mayTakePlace(parsed))) return comesAgainByItself();
      return yield* showSpinnerDuring(() => signInSaga(parsed));
    }
    case 'Invite':
      return yield* followInvitation(parsed.key);
    case 'Utm':
      yield* put(AppStateActions.setUtmParams(parsed.utmParams));
  }
  return true;
}

/** Does what the link that started the app asks for, unless it did so at an earlier start. */
function* handleStartLink(link: string, utmParameters?: DynamicLink['utmParameters']) {
  const parsed = parseLink(link, utmParameters);
  if (parsed?.route !== 'Auth' && parsed?.route !== 'Invite') return yield* handleDeepLink(link, utmParameters);

  yield* call(waitForRestored, INVITATION_KEY);
  yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
  if (yield* call(isStartLinkDone, link, yield* select(selectCurrentUserId))) return;

  const invitation = yield* select(selectInviteState);
  const isChecked = invitation.status === 'valid' || invitation.status === 'joined';
  const isFollowed = parsed.route === 'Invite' && isChecked && invitation.key === parsed.key;
  if (!isFollowed && !(yield* handleDeepLink(link, utmParameters))) return;
  if (parsed.route === 'Invite') {
    const { status } = yield* waitFor((state: AppSlice) => {
      const invitation = selectInviteState(state);
      return invitation.status !== 'valid' && invitation;
    });
    // Whoever has left the invitation may change their mind. On a phone the link would also come again by itself.
    if (!comesAgainByItself() && status !== 'joined') return;
  }
  // Until somebody has come in, it's as good as before.
  const userId = yield* waitFor(selectCurrentUserId);
  yield* call(rememberStartLink, link, userId);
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

function* forgetOnLeavingSaga({ payload }: ReturnType<typeof changeRoomUsersRequest>) {
  const userId = yield* select(selectCurrentUserId);
  if (userId && payload.removedUserIds?.includes(userId)) yield* call(forgetStartLinks);
}

/** The phone may end the app before the network has answered. */
function* resumeInvitationSaga() {
  yield* call(waitForRestored, INVITATION_KEY);
  yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
  const invitation = yield* select(selectInviteState);
  if (invitation.status === 'pending_check') yield* followInvitation(invitation.key);
}

export function* deepLinkSagas() {
  yield* spawn(resumeInvitationSaga);
  yield* takeEvery(changeRoomUsersRequest, forgetOnLeavingSaga);
  yield* followLinks(links.getInitialUrl, links.onUrl, (url, act) => act(url));
}

export function* dynamicLinkSagas() {
  yield* followLinks(links.getInitialDynamicLink, links.onDynamicLink, handleDynamicLink);
}
