import { HttpError } from '../../../backend/errors';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { describeOfflineFailure } from '../../apiCalls/failures';

/** Says that a room has not taken a change. One that a colleague has deleted won't take it later either. */
export function tellRoomFailure(error: unknown, title: string | undefined) {
  if (error instanceof HttpError && error.status === 404) {
    return showError({ title: i18n.t('conversationNotAccessible') });
  }
  return showError({ title, message: describeOfflineFailure(i18n.t, error) });
}
