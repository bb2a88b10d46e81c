import { useDispatch, useSelector } from 'react-redux';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { type SelectionSource, selectors } from 'shared/core/modules/message';
import { MiniMediaActions } from 'shared/core/modules/miniMedia';

type FilePress = {
  media: MiniMedia;
  directoryId?: string;
  selectionSource: SelectionSource;
  forceSelection: boolean;
  trackingSource: string;
  /** Takes the file into the selection, or out of it. */
  toggle: () => void;
};

/** A tap opens the file until the first one is selected, which takes a long press. */
export function useFileCardOnPress(press: FilePress) {
  const { media, directoryId, selectionSource, forceSelection, trackingSource, toggle } = press;
  const { roomId, messageId } = media;
  const dispatch = useDispatch();
  const isSelecting = useSelector(selectors.selectMessageSelectionCount(roomId, selectionSource)) > 0;
  const open = () => dispatch(MiniMediaActions.openMiniMedia({ roomId, messageId, directoryId, trackingSource }));
  return { onPress: forceSelection || isSelecting ? toggle : open, onLongPress: toggle };
}
