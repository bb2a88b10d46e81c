import { call, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { SuperadminApi } from '../../../backend/api/superadmin';
import { untilAnswered } from '../../../backend/untilAnswered';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { describeOfflineFailure } from '../../apiCalls/failures';
import { selectIsInternetReachable } from '../../app/selectors';
import {
  removeMessageFailure,
  type removeMessageRequest,
  type superadminDeleteMessageRequest,
} from '../../room/actions';

function* tellFailure(payload: { messageId: string }, reason: string | undefined) {
  yield* put(showError({ title: i18n.t('errorRemovingMessage'), message: reason }));
  yield* put(removeMessageFailure(payload));
}

/** Leaves a mark in the conversation, which comes back with the live messages. */
export function* removeMessage({ payload }: ReturnType<typeof removeMessageRequest>) {
  // Somebody who has just taken back a secret doesn't wait with the phone in hand to hear that it's still there.
  if (!(yield* select(selectIsInternetReachable))) {
    yield* call(tellFailure, payload, i18n.t('offlineDefaultMessage'));
    return;
  }
  try {
    const { data } = yield* call(() => untilAnswered(() => Api.removeMessage(payload)));
    if (data.success !== true) throw new Error(data.message);
  } catch (error) {
    console.error('removeMessage', error);
    yield* call(tellFailure, payload, describeOfflineFailure(i18n.t, error));
  }
}

/** Leaves nothing. */
export function* superadminDeleteMessage({ payload }: ReturnType<typeof superadminDeleteMessageRequest>) {
  try {
    yield* call(SuperadminApi.deleteMessage, payload.messageId);
  } catch (error) {
    yield* call(tellFailure, payload, describeOfflineFailure(i18n.t, error));
  }
}
