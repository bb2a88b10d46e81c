/*
 * Derives from the store what the screens show of a room: its messages, the records that hold one,
 * and the current selection. Displayed messages start as the room's data, lose those of blocked
 * people in `selectUnorderedMessages`, and are then ordered or grouped. Selections are read
 * through `selectMessageSelection`, which decides whether the stored one belongs to the screen
 * that asks. Many factories are memoized by their arguments, so that components asking with the
 * same room share one selector and its cached result.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import type { Message, MessageType } from '../../domain/message';
import { getSchemaIconName } from '../../domain/schema/icons';
import { getEmptyArray } from '../../runtime/helpers';
import { selectMessageDataForRoom, selectMessageInRoom } from '../messageData/selectors';
import type { MessageDataSlice } from '../messageData/types';
import { selectFolderSchemas } from '../schema/selectors';
import { selectBlockedUserIds } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { type DisplayedMessage, groupSimilarLogs } from './groupSimilarLogs';
import { MessageHelper } from './messageHelper';
import { isMessageAwaitingSend, type Messages, orderMessages, sortMessages } from './order';
import type { MessageSelection, MessageSlice, SelectionSource, SelectionType } from './types';

const { hasCaptionEditionCapability, isDeleted, isReply, isUserMessage } = MessageHelper;

/** Without a type where nothing was ever selected, or on another screen. */
type SelectionOnScreen = Partial<MessageSelection> & Pick<MessageSelection, 'selection'>;
/**
 * One shared object, so that a screen without a selection gets the same reference each time and
 * isn't drawn again for it.
 */
const nothingSelected: SelectionOnScreen = Object.freeze({ selection: {} });

export const selectAllMessageRooms = ({ message }: MessageSlice) => message.rooms;
/**
 * Undefined for a room that has no entry in the slice yet.
 */
export const selectMessageRoom = weakMapMemoize(
  (roomId: string) => (state: MessageSlice) => selectAllMessageRooms(state)[roomId],
);

/** Without those of people whom the user has blocked. */
export const selectUnorderedMessages = weakMapMemoize((roomId: string) =>
  createSelector([selectMessageDataForRoom(roomId), selectBlockedUserIds], (messages, blockedUserIds): Messages => {
    // Blocked people are the keys of an object, so the test is for the key, whatever value it has.
    const isBlocked = ({ senderId }: Message) => senderId in blockedUserIds;
    // Handing back the stored object itself, when nobody in it is blocked, spares a copy and keeps
    // the selectors built on this one from recomputing when only the list of blocked people
    // changes.
    if (!Object.values(messages).some(isBlocked)) return messages;
    return Object.fromEntries(Object.entries(messages).filter(([, message]) => !isBlocked(message)));
  }),
);

/** What waits to be sent, then the newest ones. */
export const selectMessages = weakMapMemoize((roomId: string) =>
  createSelector([selectUnorderedMessages(roomId)], (messages): readonly Message[] => {
    const all = Object.values(messages);
    return all.length > 0 ? orderMessages(all) : getEmptyArray();
  }),
);

/**
 * The first entry of that order: the latest message waiting to be sent if there is one, otherwise
 * the newest stored one, and undefined in an empty room.
 */
export const selectLastRoomMessage = weakMapMemoize(
  (roomId: string) => (state: MessageDataSlice & UserSlice) => selectMessages(roomId)(state)[0],
);

/** By id, with similar logs as one. */
export const selectGroupedMessages = weakMapMemoize((roomId: string) =>
  createSelector(
    [selectUnorderedMessages(roomId)],
    (messages): Readonly<Record<string, DisplayedMessage>> =>
      Object.fromEntries(groupSimilarLogs(sortMessages(messages)).map((message) => [message.id, message])),
  ),
);

/**
 * The types arrive as one string because an array is compared by reference: a new `['image',
 * 'video']` at each call would make a new selector each time, while 'image,video' finds the
 * existing one. The same types in another order count as another key.
 */
const selectWithTypes = weakMapMemoize((types: string, roomId: string) =>
  createSelector([selectMessageDataForRoom(roomId)], (messages) =>
    orderMessages(
      Object.values(messages).filter((message) => types.split(',').includes(message.type) && !isDeleted(message)),
      true,
    ),
  ),
);
/** Oldest first, and last what waits to be sent. */
export const selectMessagesWithType = (types: readonly MessageType[], roomId: string) =>
  selectWithTypes(types.join(), roomId);

/**
 * Relies on `selectMessages` giving the newest first, so that the first match is the newest.
 * Waiting messages stand at the front and have to be skipped.
 */
const selectLastSentMessage = weakMapMemoize((roomId: string) =>
  createSelector([selectMessages(roomId)], (messages) =>
    messages.find((message) => isUserMessage(message) && !isReply(message) && !isMessageAwaitingSend(message)),
  ),
);
/** Whether it's the newest one of the user's own that the back end has taken. */
export const selectIsLastCurrentUserSentMessage = weakMapMemoize(
  (roomId: string, messageId: string) => (state: MessageDataSlice & UserSlice) =>
    selectLastSentMessage(roomId)(state)?.id === messageId,
);

type FlaggedSchema = [schemaId: string, recordId: string | undefined];
/**
 * Keyed by JSON text for the same reason: an equal list of pairs finds the same selector, and the
 * array it gives changes only when the schemas do.
 */
const selectModules = weakMapMemoize((flagged: string) =>
  createSelector([selectFolderSchemas], (schemas) =>
    (JSON.parse(flagged) as FlaggedSchema[]).flatMap(([schemaId, moduleId]) => {
      // A schema that the store doesn't hold adds no entry, since `flatMap` drops the empty array.
      const schema = schemas[schemaId];
      return schema ? { moduleId, schemaId, icon: getSchemaIconName(schema.icon) } : [];
    }),
  ),
);
/** The records that hold the message, one for each schema. */
export function selectMessageModules(message: Message) {
  // Only flagged schemas count, each with the first of its folders. One flagged schema 's1' with
  // folder 'f1' gives the key '[["s1","f1"]]'; a log, or a message without such objects, gives
  // '[]'.
  const flagged = Object.entries((isUserMessage(message) && message.modularObjects) || {})
    .filter(([, { isFlagged }]) => isFlagged)
    .map(([schemaId, { modularFolders }]) => [schemaId, Object.keys(modularFolders)[0]]);
  return selectModules(JSON.stringify(flagged));
}

/**
 * Null both when the user isn't replying and when the lookup finds no message, so callers needn't
 * tell null from undefined.
 */
export const selectReplyingSourceMessage = weakMapMemoize(
  (roomId: string) => (state: MessageSlice & MessageDataSlice) =>
    selectMessageInRoom(roomId, selectMessageRoom(roomId)(state)?.replyingSourceMessageId ?? undefined)(state) ?? null,
);

/** True for each that is being fetched, in the order of the ids. */
export const selectAreMessagesBeingLoaded = (roomId: string, messageIds: readonly string[]) => (state: MessageSlice) =>
  messageIds.map((id) => selectMessageRoom(roomId)(state)?.loadingStates[id]);

/** Given a source, only what was selected there. */
export const selectMessageSelection = weakMapMemoize(
  (roomId?: string, source?: SelectionSource) =>
    ({ message }: MessageSlice): SelectionOnScreen => {
      // The room may be left out, for callers that have none yet; they get the empty selection.
      const selection = roomId === undefined ? undefined : message.messageSelectionByRoom[roomId];
      // With a selection made in 'photoGallery', asking for 'documentGallery' finds nothing, while
      // asking without a source finds it.
      return selection && (source === undefined || selection.selectionSource === source) ? selection : nothingSelected;
    },
);

type SelectionFlow = { roomId: string; selectionSource?: SelectionSource; selectionType: SelectionType };
/** Whether a dialog is open that does this with what was selected there. */
export const selectIsInSelectionFlow =
  ({ roomId, selectionSource, selectionType }: SelectionFlow) =>
  (state: MessageSlice): boolean => {
    // The empty selection has neither type nor status, so the answer is false without a check of
    // its own.
    const selection = selectMessageSelection(roomId, selectionSource)(state);
    return selection.selectionType === selectionType && selection.status === 'inDialogFlow';
  };

export const selectMessageSelectionSource = weakMapMemoize(
  (roomId: string) => (state: MessageSlice) => selectMessageSelection(roomId)(state).selectionSource,
);
/**
 * The fallback covers both a room where nothing was selected and a selection that belongs to
 * another source.
 */
export const selectMessageSelectionType = weakMapMemoize(
  (roomId?: string, source?: SelectionSource) => (state: MessageSlice) =>
    selectMessageSelection(roomId, source)(state).selectionType ?? 'notDefined',
);
export const selectMessageSelectionStatus = weakMapMemoize(
  (roomId?: string, source?: SelectionSource) => (state: MessageSlice) =>
    selectMessageSelection(roomId, source)(state).status,
);

/** The ids, in the order in which they were selected. */
export const selectMessageSelectionAsArray = weakMapMemoize((roomId?: string, source?: SelectionSource) =>
  createSelector([selectMessageSelection(roomId, source)], ({ selection }): readonly string[] =>
    Object.keys(selection),
  ),
);
/**
 * Counts the selected ids, including those of messages that the store doesn't hold, so it can
 * exceed the length of `selectMessageSelectionAsMessageList`.
 */
export const selectMessageSelectionCount = weakMapMemoize(
  (roomId?: string, source?: SelectionSource) => (state: MessageSlice) =>
    selectMessageSelectionAsArray(roomId, source)(state).length,
);

/** As far as the store holds them. */
export const selectMessageSelectionAsMessageList = weakMapMemoize((roomId: string, source?: SelectionSource) =>
  createSelector(
    [selectMessageSelectionAsArray(roomId, source), selectMessageDataForRoom(roomId)],
    (messageIds, messages) => orderMessages(messageIds.flatMap((id) => messages[id] ?? []).filter(isUserMessage)),
  ),
);
/**
 * An empty caption doesn't count, as its length is 0. Selected messages that the store doesn't
 * hold can't be looked at and don't count either.
 */
export const selectMessageSelectionContainsCaption = weakMapMemoize((roomId: string) =>
  createSelector([selectMessageSelectionAsMessageList(roomId)], (messages) =>
    messages.some((message) => hasCaptionEditionCapability(message) && message.attachment?.caption?.length),
  ),
);
