import { createAction } from '@reduxjs/toolkit';
import type { Geolocation } from '../../domain/geolocation';
import type { InputPartition, MessageType } from '../../domain/message';
import type { Messages } from './order';
import type { MessageSelection, SelectionSource, SelectionType } from './types';

export * from './filingActions';

type InRoom = { roomId: string };
type OneMessage = InRoom & { messageId: string };

/** One for every message that somebody sends, whatever becomes of it. */
export const updateSentMessagesCount = createAction<InRoom>('@message/SENT_MESSAGES_COUNT');

export const fetchUnknownMessages = createAction<InRoom & { messageIds: readonly string[] }>(
  '@message/FETCH_UNKNOWN_MESSAGES',
);
export const fetchingUnknownMessages = createAction<InRoom & { messageIds: readonly string[] }>(
  '@message/FETCHING_UNKNOWN_MESSAGES',
);
/** `initialMessageIds` were asked for; `messages` are those of them that exist. */
export const addUnknownMessages = createAction<InRoom & { messages: Messages; initialMessageIds: readonly string[] }>(
  '@message/ADD_UNKNOWN_MESSAGES',
);

export const toggleSelectMessages = createAction<
  InRoom & {
    selectionType: SelectionType;
    selectionSource?: SelectionSource;
    messageIds: readonly string[];
    /** False takes them out of the selection. */
    selectState: boolean;
  }
>('@message/SELECT_MESSAGES');
export const deselectMessage = createAction<InRoom & { messageId?: string; all?: boolean }>(
  '@message/DESELECT_MESSAGE',
);
/** A property that is given as undefined is cleared. */
export const setMessageSelectionProperties = createAction<InRoom & Partial<Omit<MessageSelection, 'selection'>>>(
  '@message/SET_MESSAGE_SELECTION_PROPERTIES',
);
export const forwardMessageSelection = createAction<InRoom & { destRoomId: string; preserveCaptions: boolean }>(
  '@message/FORWARD_MESSAGE_SELECTION',
);

export const setReplyingSourceMessage = createAction(
  '@message/SET_REPLYING_SOURCE_MESSAGE',
  (roomId: string, messageId: string) => ({ payload: { roomId, messageId } }),
);
/** Takes a room id. */
export const unsetReplyingSourceMessage = createAction<string>('@message/UNSET_REPLYING_SOURCE_MESSAGE');

export const reactToMessage = createAction<OneMessage & { emoji: string }>('@message/REACT_TO_MESSAGE');
/** `lastEmoji` is what the user had put on the message before. */
export const reactToMessageFailed = createAction<OneMessage & { emoji: string; userId: string; lastEmoji?: string }>(
  '@message/REACT_TO_MESSAGE_FAILED',
);

export const MessageActions = {
  /** Without a geolocation, removes the one there is. */
  updateAttachmentGeolocation: createAction<OneMessage & { geolocation?: Geolocation }>(
    '@message/UPDATE_ATTACHMENT_GEOLOCATION',
  ),
  editMessageTextRequest: createAction<OneMessage & { text: readonly InputPartition[]; messageType: MessageType }>(
    '@message/EDIT_MESSAGE_TEXT_REQUEST',
  ),
};

export const MessageStateActions = {
  clearRoomMessages: createAction<InRoom>('@message/CLEAR_ROOM_MESSAGES'),
  setAttachmentGeolocation: createAction<OneMessage & { geolocation?: Geolocation }>(
    '@message/state/SET_ATTACHMENT_GEOLOCATION',
  ),
  editMessageText: createAction<OneMessage & { text: readonly InputPartition[] }>('@message/state/EDIT_MESSAGE_TEXT'),
  /** Takes the emoji away again from a user who has it on the message already. */
  reactToMessageOptimistic: createAction<OneMessage & { emoji: string; userId: string }>(
    '@message/state/REACT_TO_MESSAGE_OPTIMISTIC',
  ),
};
