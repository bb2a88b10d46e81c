import { call, delay, put, race, select, take } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { HttpError, NetworkError } from '../../backend/errors';
import { untilAnswered } from '../../backend/untilAnswered';
import { untilReached } from '../../backend/untilReached';
import { i18n } from '../../localisation';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { showError } from '../alert/actions';
import { describeFailure } from '../apiCalls/failures';
import { updateInviteState } from '../app/actions';
import { selectInviteState } from '../app/selectors';
import { INVITATION_KEY } from '../app/state';
import { UserActions } from '../user/actions';
import { selectAuthState, selectCurrentUser, selectCurrentUserId, selectCurrentUserPools } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { askWhoJoins } from './askWhoJoins';

const LONGEST_WAIT_MS = 10_000;
/** Nobody gets past a joining that still goes on, not even at a start. */
const JOIN_LIMIT_MS = 30_000;

/** Silence is no refusal: the link is as good as before, and a newcomer without it would found a company of their own. */
function* checkSaga(key: string) {
  for (;;) {
    try {
      const answer = yield* call(() => untilReached(() => Api.checkInviteLink({ key })));
      yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
      return answer;
    } catch (error) {
      if (!HttpError.isWithoutAnswer(error)) throw error;
    }
  }
}

/** Whoever is signed in joins or gives way, so that the invited person signs in or up. */
export function* initialVerifyInvitationLinkSaga({ payload: invite }: ReturnType<typeof updateInviteState>) {
  if (invite.status !== 'pending_check' || !invite.key || invite.isAsked) return;
  const { key } = invite;
  try {
    const { answer } = yield* race({
      answer: call(checkSaga, key),
      // Another link, a sign-out, or somebody who goes on without it: nobody waits for this answer any more.
      later: take(updateInviteState),
    });
    if (!answer) return;
    if (answer.status !== 'valid') {
      yield* put(updateInviteState({ status: 'invalid' }));
      return;
    }
    yield* put(updateInviteState({ status: 'pending_check', key, isAsked: true }));
    const { choice, overtaken } = yield* race({
      choice: call(askWhoJoins, answer),
      overtaken: take(updateInviteState),
      // In another window: nobody is left to answer, and whoever comes next was not asked.
      signOut: take(UserActions.userDisconnectedFromFirebase),
    });
    if (overtaken) return;
    if (!choice || choice === 'decline') {
      yield* put(updateInviteState({ status: 'unknown', isDeclined: true }));
      return;
    }
    // This also forgets the invitation, so it is remembered afterwards.
    if (choice === 'change') yield* put(UserActions.disconnectUserCommand());
    const { status, poolId } = answer;
    if (answer.type === 'pool') {
      const { type, poolName, identityProvider } = answer;
      yield* put(updateInviteState({ status, type, poolId, poolName, key, identityProvider }));
    } else if (answer.type === 'room') {
      const { type, roomId, roomName } = answer;
      yield* put(updateInviteState({ status, type, poolId, roomId, roomName, key }));
    }
    if (choice === 'stay') yield* call(userConnectedSaga);
  } catch (error) {
    console.error('error validating invite', error);
    yield* put(showError({ title: i18n.t('serverError') }));
    yield* put(updateInviteState({ status: 'unknown' }));
  }
}

const hasPool = (pools: ReturnType<typeof selectCurrentUserPools>) => Object.keys(pools ?? {}).length > 0;

function* joinInTime(payload: { key: string; userId: string }) {
  const { isTooLate } = yield* race({
    isJoined: call(untilAnswered, () => Api.joinInviteLink(payload)),
    isTooLate: delay(JOIN_LIMIT_MS),
  });
  if (!isTooLate) return;
  throw new NetworkError('No answer in time', {
    path: 'joinInviteLink',
    elapsedDurationMs: JOIN_LIMIT_MS,
    cause: undefined,
  });
}

/**
 * Whoever has no workspace yet was brought here by the invitation: without it they would be asked to found one. They go on
 * joining, unless they choose to go on without it.
 */
function* joinOnceOnline(payload: { key: string; userId: string }) {
  for (;;) {
    try {
      return yield* call(joinInTime, payload);
    } catch (error) {
      const pools = yield* select(selectCurrentUserPools);
      if (!HttpError.isWithoutAnswer(error) || hasPool(pools)) throw error;
    }
  }
}

function* joinSaga() {
  yield* call(waitForRestored, INVITATION_KEY);
  const invite = yield* select(selectInviteState);
  if (invite.status !== 'valid' || !invite.key) return;
  yield* waitFor((state: UserSlice) => selectCurrentUser(state)?.username);
  const userId = yield* select(selectCurrentUserId);
  if (!userId) return;
  try {
    yield* call(joinOnceOnline, { key: invite.key, userId });
    // Who goes on before the workspace has reached the phone would be taken for somebody without any.
    yield* race([
      waitFor((state: UserSlice) => invite.poolId in (selectCurrentUserPools(state) ?? {})),
      delay(LONGEST_WAIT_MS),
    ]);
    yield* waitFor((state: UserSlice) => hasPool(selectCurrentUserPools(state)));
    yield* put(updateInviteState({ ...invite, status: 'joined' }));
  } catch (error) {
    console.error('error in joinInviteLink', error);
    // It has ended since it was checked, or this person was taken out of the place.
    if (error instanceof HttpError && error.status === 404) {
      yield* put(updateInviteState({ status: 'invalid' }));
      return;
    }
    yield* put(showError({ title: i18n.t('internalError'), message: describeFailure(i18n.t, error) }));
    yield* put(updateInviteState({ status: 'unknown' }));
  }
}

/**
 * The invited person joins as soon as they have a name, unless they sign out: whoever comes next was not invited. Nor
 * does it go on once they have followed another link.
 */
export function* userConnectedSaga() {
  yield* race([call(joinSaga), take([UserActions.userDisconnectedFromFirebase.type, updateInviteState.type])]);
}
