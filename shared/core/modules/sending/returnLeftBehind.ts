import { call, select } from 'typed-redux-saga';
import { i18n, i18nReady } from '../../localisation/i18n';
import { waitFor } from '../../runtime/sagaHelpers';
import { selectOwnQueue } from '../offlineMessage/selectors';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { isConversationMissing } from './isConversationGone';
import { returnUnsent } from './returnUnsent';

/** The app may have ended before somebody had read that their conversation is gone, with what they had written for it. */
export function* returnLeftBehindSaga() {
  yield* call(() => i18nReady);
  for (;;) {
    const userId = yield* waitFor(selectCurrentUserId);
    const refused = (yield* select(selectOwnQueue)).filter(({ hasError }) => hasError);
    for (const roomId of new Set(refused.map((message) => message.roomId))) {
      if (yield* call(isConversationMissing, roomId))
        returnUnsent(yield* select(), roomId, { title: i18n.t('conversationNotAccessible') });
    }
    yield* waitFor((state: UserSlice) => selectCurrentUserId(state) !== userId);
  }
}
