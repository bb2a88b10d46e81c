import { put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import type { Message } from '../../../domain/message';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { requestChange } from '../../apiCalls/requestChange';
import { selectMessageInRoom } from '../../messageData/selectors';
import { selectCurrentUserAuth } from '../../user/selectors';
import { MessageStateActions, type reactToMessage, reactToMessageFailed } from '../actions';
import { fromMessage } from '../fromMessage';
import { MessageHelper } from '../messageHelper';

/** A user has one reaction on a message: another emoji takes its place, and the same one takes it away. */
export function* handleReactionsToMessageSaga({ payload }: ReturnType<typeof reactToMessage>) {
  const { roomId, messageId, emoji } = payload;
  const reaction = { roomId, messageId, emoji };
  const userId = (yield* select(selectCurrentUserAuth))?.uid;
  const message = yield* select(selectMessageInRoom(roomId, messageId));
  if (!userId || !message || !MessageHelper.isUserMessage(message)) return;
  const read = (from: Message) => (MessageHelper.isUserMessage(from) ? from.reactions[userId]?.emoji : undefined);
  const before = read(message);
  const isTakenBack = before === emoji;
  yield* put(MessageStateActions.reactToMessageOptimistic({ roomId, messageId, emoji, userId }));
  yield* requestChange<string | undefined>({
    key: `reaction ${messageId}`,
    value: isTakenBack ? undefined : emoji,
    before,
    async request(known) {
      // The back end takes back no other emoji than it has, and this one may never have arrived there.
      if (!isTakenBack || known !== emoji) await Api.reactToMessage(reaction);
      if (isTakenBack) await Api.unreactToMessage(reaction);
    },
    readNews: fromMessage(roomId, messageId, read),
    show: (lastEmoji) => reactToMessageFailed({ roomId, messageId, emoji, lastEmoji, userId }),
    tellFailure: () => showError({ title: i18n.t('errorServer') }),
  });
}
