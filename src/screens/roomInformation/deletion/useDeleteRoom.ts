/*
 * Deletes a room on the server, then tells the rest of the app. The loader, whose id is made from
 * the room's, is shared through the store and drives isDeleting. It's set before the call and
 * cleared only on failure.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { HttpError } from 'shared/core/backend/errors';
import { untilAnswered } from 'shared/core/backend/untilAnswered';
import { showError, showSuccess } from 'shared/core/modules/alert';
import { describeFailure } from 'shared/core/modules/apiCalls';
import { clearLoader, LoaderStatus, selectLoading, setLoader } from 'shared/core/modules/loader';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { getRoomDeletionLoaderId, RoomStateActions } from 'shared/core/modules/room';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { navigationService, useIsInFront } from 'src/navigation';

/** A room that is gone already was deleted by a call whose answer was lost, or by somebody else. */
async function makeSureRoomIsGone(roomId: string): Promise<void> {
  try {
    await untilAnswered(() => Api.deleteRoom({ roomId }));
  } catch (error) {
    // Any other status, and errors that aren't HTTP answers, go on to deleteRoom, which shows
    // them.
    if (!(error instanceof HttpError && error.status === 404)) throw error;
  }
}

type DeletedRoom = { roomId: string; roomName: string; onDeleted: () => void };

export function useDeleteRoom({ roomId, roomName, onDeleted }: DeletedRoom) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const isInFront = useIsInFront();
  const loaderId = getRoomDeletionLoaderId(roomId);
  const isDeleting = useSelector(selectLoading(loaderId));

  async function deleteRoom(): Promise<void> {
    dispatch(setLoader({ id: loaderId, status: LoaderStatus.LOADING }));
    dismissNativeKeyboard();
    try {
      await makeSureRoomIsGone(roomId);
    } catch (error) {
      console.error('Error deleteRoom:', error);
      dispatch(showError({ title: t('errorServer'), message: describeFailure(t, error) }));
      // Ends isDeleting, so the button can be pressed again in the sheet, which is still open.
      dispatch(clearLoader(loaderId));
      return;
    }
    // The loader stays: it tells the screens of the room why there is none any more.
    onDeleted();
    dispatch(showSuccess({ title: '', message: t('deleteRoom.success', { title: roomName }) }));
    // Comes after onDeleted, so the sheet is told to close before the store hears that its room is
    // gone.
    dispatch(RoomStateActions.roomDeleted({ roomId }));
    // Asked only now, since the user may have gone elsewhere during the call and shouldn't be
    // pulled away to Home.
    if (isInFront()) navigationService.navigate('Home');
  }
  return { isDeleting, deleteRoom: useEnsureOnline(deleteRoom, []) };
}
