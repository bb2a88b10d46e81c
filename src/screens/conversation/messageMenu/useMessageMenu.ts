/*
 * Collects the rows of a message's menu from the item hooks and splits them into those shown at
 * once and those folded away. The hooks all run on each render, and only then does the state of
 * the message decide which rows count. A deleted message gets none, a persisted one the full menu,
 * and one not yet persisted a set of its own.
 */
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper } from 'shared/core/modules/message';
import {
  type MessageMenuItems,
  type OpenPhotoEditor,
  useAnswerMenuItems,
  useAttachMenuItems,
  useCopyTextMenuItems,
  useEditCaptionMenuItems,
  useEditTextMenuItems,
  useEditTranscriptionMenuItems,
  useForwardMenuItems,
  useImageItems,
  useModerationMenuItems,
  useNativeInfoMenuItems,
  useNotPersistedMenuItems,
  useRemoveMenuItems,
  useShareAndCopyGeolocationMenuItems,
} from './items';

/** As many rows show at once. With more of them, the last one has to say that there are others. */
const MAXIMUM_SHOWN = 6;

type MessageMenu = { shown: MessageMenuItems; folded: MessageMenuItems };

/**
 * Six primary rows are all shown. Of seven, five are shown and two are folded, ahead of the
 * secondary ones, which leaves the sixth place free.
 */
function fold(primary: MessageMenuItems, secondary: MessageMenuItems): MessageMenu {
  if (primary.length <= MAXIMUM_SHOWN) return { shown: primary, folded: secondary };
  const shownCount = MAXIMUM_SHOWN - 1;
  return { shown: primary.slice(0, shownCount), folded: [...primary.slice(shownCount), ...secondary] };
}

export type MessageMenuOptions = {
  roomId: string;
  message: UserMessage;
  openPhotoEditor: OpenPhotoEditor;
  openModerationSheet: () => void;
};

/** Everything that the user may do with the message. What takes it from others is never in sight at once. */
export function useMessageMenu({
  roomId,
  message,
  openPhotoEditor,
  openModerationSheet,
}: MessageMenuOptions): MessageMenu {
  const { classifyMenuItems, unclassifyMenuItems } = useAttachMenuItems(roomId, message);
  // The order here is the order of the rows. With too many of them the later ones are folded
  // first, so moving an entry can take it out of sight.
  const primary = [
    classifyMenuItems,
    unclassifyMenuItems,
    useAnswerMenuItems(roomId, message),
    useForwardMenuItems(roomId, message),
    useImageItems(roomId, message, openPhotoEditor),
    useEditCaptionMenuItems(roomId, message),
    useEditTextMenuItems(roomId, message),
    useEditTranscriptionMenuItems(roomId, message),
    useCopyTextMenuItems(roomId, message),
    useShareAndCopyGeolocationMenuItems(roomId, message),
    useNativeInfoMenuItems(roomId, message),
  ].flat();
  const secondary = [
    useModerationMenuItems(roomId, message, openModerationSheet),
    useRemoveMenuItems(roomId, message),
  ].flat();
  const unsent = useNotPersistedMenuItems(roomId, message);
  // This has to stay below the hooks: React needs the same ones in the same order on each render,
  // also when the message gets deleted while the menu is open.
  if (MessageHelper.isDeleted(message)) return fold([], []);
  return MessageHelper.isPersisted(message) ? fold(primary, secondary) : fold(unsent, []);
}
