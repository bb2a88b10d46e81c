/*
 * Follows the user's unread counts from connection to disconnection, keeps them in the store and
 * shows their sum in the tab's title.
 */
import { tabs } from 'platform/tabs';
import { put } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { UserUnreadPools } from '../../../domain/user';
import { i18n } from '../../../localisation';
import { waitFor } from '../../../runtime/sagaHelpers';
import { UserActions } from '../../user/actions';
import { followUntil } from '../../user/follow';
import { selectCurrentUserId } from '../../user/selectors';
import { updateUserUnreadPools } from '../actions';

function* receiveUnreadPools([unread, ...others]: readonly UserUnreadPools[]) {
  if (others.length > 0) console.warn('User unread pools should not have more than 1 document per userId');
  // Without a document, the store and the title stay as they are.
  if (!unread) return;
  yield* put(updateUserUnreadPools(unread));
  // Counts of 2, 0 and 3 give 5; an empty record gives 0 and thus the plain title.
  const notifCounter = Object.values(unread.unreadPools).reduce((sum, count) => sum + count, 0);
  tabs.setTitle(notifCounter === 0 ? i18n.t('webTitle') : i18n.t('webTitleWithCounter', { notifCounter }));
}

export function* subscribeToUserUnreadPoolsSaga() {
  // The subscription needs the id, which the store may not hold yet.
  const userId = yield* waitFor(selectCurrentUserId);
  yield* followUntil<readonly UserUnreadPools[]>(
    UserActions.userDisconnectedFromFirebase,
    (deliver) => Firestore.subscribeToUserUnreadPools(userId, deliver),
    receiveUnreadPools,
  );
  // Else the counter of a user who has left would stay in the title.
  tabs.setTitle(i18n.t('webTitle'));
}
