import { call, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { selectMessageInRoom, selectStoredMessage } from '../../messageData/selectors';
import { selectCurrentUserAuth } from '../../user/selectors';
import { MessageStateActions, type reactToMessage, reactToMessageFailed } from '../actions';
import { MessageHelper } from '../messageHelper';
import { sendInTurn } from '../sendInTurn';

/** A user has one reaction on a message: another emoji takes its place, and the same one takes it away. */
export function* handleReactionsToMessageSaga({ payload }: ReturnType<typeof reactToMessage>) {
  const { roomId, messageId, emoji } = payload;
  const userId = (yield* select(selectCurrentUserAuth))?.uid;
  const message = yield* select(selectMessageInRoom(roomId, messageId));
  if (!userId || !message || !MessageHelper.isUserMessage(message)) return;
  const isTakenBack = message.reactions[userId]?.emoji === emoji;
  yield* put(MessageStateActions.reactToMessageOptimistic({ roomId, messageId, emoji, userId }));
  try {
    const send = isTakenBack ? Api.unreactToMessage : Api.reactToMessage;
    yield* call(sendInTurn, messageId, () => send({ roomId, messageId, emoji }));
  } catch (error) {
    console.error('reactToMessage', error);
    const stored = yield* select(selectStoredMessage(roomId, messageId));
    const lastEmoji = stored && MessageHelper.isUserMessage(stored) ? stored.reactions[userId]?.emoji : undefined;
    yield* put(reactToMessageFailed({ roomId, messageId, emoji, lastEmoji, userId }));
    yield* put(showError({ title: i18n.t('errorServer') }));
  }
}
