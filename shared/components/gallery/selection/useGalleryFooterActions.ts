/*
 * Turns the selection of one gallery into downloads, shares, forwards and attachments. Downloading
 * and sharing dispatch the selected message ids, whereas forwarding and attaching just mark the
 * room's selection with a purpose and leave the rest to the dialog flow.
 */
import { useDispatch, useSelector } from 'react-redux';
import { actions as mediaActions } from 'shared/core/modules/media';
import { actions, type SelectionSource, selectors } from 'shared/core/modules/message';
import { trackEvent } from 'shared/core/runtime/analytics';

type FooterOptions = { roomId: string; selectionSource: SelectionSource; downloadLoaderId?: string };

/** What can be done with all that is selected in a gallery. */
export function useGalleryFooterActions({ roomId, selectionSource, downloadLoaderId }: FooterOptions) {
  const dispatch = useDispatch();
  const messageIds = useSelector(selectors.selectMessageSelectionAsArray(roomId, selectionSource));
  const count = messageIds.length;
  return {
    onDownload() {
      // A selection from the directory list matches neither branch, so it is downloaded without an
      // event.
      if (selectionSource === 'photoGallery') {
        trackEvent({ eventName: 'Download Bulk Photos', room_id: roomId, photo_count: count });
      } else if (selectionSource === 'documentGallery') {
        trackEvent({ eventName: 'Download Bulk Documents', room_id: roomId, document_count: count });
      }
      // The fallback id is made at the press and isn't returned. A caller who wants to follow the
      // progress has to pass an id of their own.
      const loaderId = downloadLoaderId ?? `downloadLoader-${Date.now()}`;
      dispatch(mediaActions.downloadMediaSelection({ roomId, messageIds, loaderId }));
    },
    onShare() {
      if (selectionSource === 'photoGallery') {
        trackEvent({ eventName: 'Share Bulk Photos', room_id: roomId, photo_count: count });
      }
      dispatch(mediaActions.shareMediaSelection({ roomId, messageIds }));
    },
    onForward() {
      // The new type also makes useSelectionFooterFunctions false, which closes the footer while
      // the dialog is open.
      dispatch(actions.setMessageSelectionProperties({ roomId, selectionType: 'forward', status: 'inDialogFlow' }));
    },
    onAttach() {
      dispatch(actions.setMessageSelectionProperties({ roomId, selectionType: 'attach', status: 'inDialogFlow' }));
    },
  };
}
