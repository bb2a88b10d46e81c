/*
 * Keeps, for each room, the number of messages sent, the message being replied to, the messages
 * being fetched, and what is selected. The selection lives apart from the other room state, so
 * clearing a room's messages leaves it alone. User actions change it directly, while news about
 * messages, media and directories goes through `followMessages`, `keepListed` and `letGo`, which
 * drop or rename ids so that it doesn't point at something gone. The helpers change Immer drafts
 * in place and accept undefined for a room without a selection.
 */
import { createReducer, type Draft } from '@reduxjs/toolkit';
import type { Message } from '../../domain/message';
import type { MiniMedia } from '../../domain/miniMedia';
import { DirectoryStateActions } from '../directory/actions';
import { MessageDataStateActions } from '../messageData/actions';
import { MiniMediaStateActions } from '../miniMedia/actions';
import { UserActions } from '../user/actions';
import {
  addUnknownMessages,
  deselectMessage,
  fetchingUnknownMessages,
  MessageStateActions,
  setMessageSelectionProperties,
  setReplyingSourceMessage,
  toggleSelectMessages,
  unsetReplyingSourceMessage,
  updateSentMessagesCount,
} from './actions';
import { MessageHelper } from './messageHelper';
import type { MessageRoomState, MessageSelection, MessageState, SelectionSource } from './types';

const initialState: MessageState = { rooms: {}, messageSelectionByRoom: {} };
/**
 * Shared by all rooms as a starting point: the cases spread it into a new object and don't write
 * to it.
 */
const initialRoomState: MessageRoomState = { sentMessagesCount: 0, replyingSourceMessageId: null, loadingStates: {} };
const nothingSelected: MessageSelection = { selectionType: 'notDefined', selection: {} };

/** What is selected there comes from the list of the room's media. */
const galleries: readonly SelectionSource[] = ['photoGallery', 'documentGallery'];

const isEmpty = (selection: MessageSelection['selection']) => Object.keys(selection).length === 0;

/**
 * Takes ids out of a selection. When the last one goes, so do source and status, which ends an
 * open dialog flow; while some remain, both stay.
 */
function letGo(selected: Draft<MessageSelection> | undefined, messageIds: readonly string[]): void {
  // Most news concerns nothing that is selected. Leaving here also keeps a selection that is
  // already empty as it is.
  if (!selected || !messageIds.some((id) => id in selected.selection)) return;
  for (const id of messageIds) delete selected.selection[id];
  if (!isEmpty(selected.selection)) return;
  delete selected.selectionSource;
  delete selected.status;
}

/** Lets go of what was selected on one of these screens and is no longer in its list. */
function keepListed(
  selected: Draft<MessageSelection> | undefined,
  sources: readonly SelectionSource[],
  medias: readonly MiniMedia[],
): void {
  // A list says nothing about what was selected on a screen that doesn't show it, so such a
  // selection stays whole.
  if (!selected?.selectionSource || !sources.includes(selected.selectionSource)) return;
  const listed = new Set(medias.map(({ messageId }) => messageId));
  letGo(
    selected,
    Object.keys(selected.selection).filter((id) => !listed.has(id)),
  );
}

/** Somebody may remove what is selected here. And a message that waited to be sent has another id from then on. */
function followMessages(selected: Draft<MessageSelection> | undefined, messages: readonly Message[]): void {
  if (!selected || isEmpty(selected.selection)) return;
  for (const message of messages) {
    // The id changes once a message is stored; until then the selected one is still right.
    if (!MessageHelper.isUserMessage(message) || !MessageHelper.isPersisted(message)) continue;
    // Without an `optimisticId` both names hold the same id, and the next line skips the message.
    const { id, optimisticId = id } = message;
    if (optimisticId === id || !selected.selection[optimisticId]) continue;
    // With `tmp` selected, a message with id `m9` and optimisticId `tmp` turns `{ tmp: true }`
    // into `{ m9: true }`. The new key goes to the end, so the message becomes the last in the
    // order of selection.
    delete selected.selection[optimisticId];
    selected.selection[id] = true;
  }
  // Comes after the renaming, so that a message that arrives stored and deleted at once is found
  // under its new id.
  letGo(
    selected,
    messages.filter(MessageHelper.isDeleted).map(({ id }) => id),
  );
}

export const messageReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)
    .addCase(MessageStateActions.clearRoomMessages, ({ rooms }, { payload }) => {
      delete rooms[payload.roomId];
    })
    .addCase(MessageDataStateActions.addMessages, ({ messageSelectionByRoom }, { payload: { roomId, messages } }) => {
      followMessages(messageSelectionByRoom[roomId], Object.values(messages));
    })
    .addCase(MessageDataStateActions.addLinkedList, ({ messageSelectionByRoom }, { payload }) => {
      letGo(messageSelectionByRoom[payload.roomId], payload.deletedIds ?? []);
    })
    // Most photos of a gallery are of messages that the phone hasn't loaded.
    .addCase(MiniMediaStateActions.set, ({ messageSelectionByRoom }, { payload: { roomId, medias } }) => {
      keepListed(messageSelectionByRoom[roomId], galleries, medias);
    })
    .addCase(DirectoryStateActions.setForRoom, ({ messageSelectionByRoom }, { payload: { roomId, directories } }) => {
      // One list for all directories: a selected file stays as long as any of them holds its
      // message.
      const files = directories.flatMap((directory) => directory.files);
      keepListed(messageSelectionByRoom[roomId], ['directoryList'], files);
    })
    .addCase(fetchingUnknownMessages, ({ rooms }, { payload }) => {
      // A room gets its entry by a sent message or a reply; until then no loading states are kept
      // for it.
      const room = rooms[payload.roomId];
      if (room) for (const id of payload.messageIds) room.loadingStates[id] = true;
    })
    .addCase(addUnknownMessages, ({ rooms, messageSelectionByRoom }, { payload }) => {
      followMessages(messageSelectionByRoom[payload.roomId], Object.values(payload.messages));
      const room = rooms[payload.roomId];
      // Goes by the ids that were asked for, not by the messages found: one that doesn't exist
      // would otherwise count as loading for good.
      if (room) for (const id of payload.initialMessageIds) delete room.loadingStates[id];
    })
    .addCase(updateSentMessagesCount, ({ rooms }, { payload: { roomId } }) => {
      // For a room without an entry this starts at 0, so its first message makes the count 1.
      const room = rooms[roomId] ?? initialRoomState;
      rooms[roomId] = { ...room, sentMessagesCount: room.sentMessagesCount + 1 };
    })
    .addCase(toggleSelectMessages, ({ messageSelectionByRoom }, { payload }) => {
      const { roomId, selectionType, selectionSource, messageIds, selectState } = payload;
      // With no selection yet and no source given, both sides of the comparison are undefined;
      // spreading undefined then gives an empty object.
      const current = messageSelectionByRoom[roomId];
      // Each screen has its own selection, and only one of them has one at a time.
      const selection = current?.selectionSource === selectionSource ? { ...current?.selection } : {};
      for (const id of messageIds) {
        if (selectState) selection[id] = true;
        else delete selection[id];
      }
      // An empty selection belongs to no screen.
      const source = isEmpty(selection) ? undefined : selectionSource;
      // Builds a new object without a status, so changing what is selected also leaves a dialog
      // flow.
      messageSelectionByRoom[roomId] = { selectionType, selectionSource: source, selection };
    })
    .addCase(deselectMessage, ({ messageSelectionByRoom }, { payload: { roomId, messageId, all } }) => {
      // Wins over a `messageId` given with it, and resets the selection type too, which removing
      // the messages one by one doesn't.
      if (all) {
        messageSelectionByRoom[roomId] = nothingSelected;
        return;
      }
      if (messageId === undefined) return;
      const selected = messageSelectionByRoom[roomId];
      // The assertion only logs, so the check after it is still needed.
      console.assert(selected !== undefined, 'messageSelected is undefined');
      if (!selected) return;
      // Goes even if other messages stay selected, unlike in `letGo`: here the user changes the
      // selection, there the news does.
      delete selected.status;
      delete selected.selection[messageId];
      if (isEmpty(selected.selection)) delete selected.selectionSource;
    })
    .addCase(setMessageSelectionProperties, ({ messageSelectionByRoom }, { payload: { roomId, ...properties } }) => {
      // `roomId` was split off above, so that it isn't written into the selection with the other
      // properties.
      const selected = messageSelectionByRoom[roomId];
      console.assert(
        selected !== undefined,
        `on set selection properties, could not find room message selection for roomId ${roomId}`,
      );
      if (selected) Object.assign(selected, properties);
    })
    .addCase(setReplyingSourceMessage, ({ rooms }, { payload: { roomId, messageId } }) => {
      rooms[roomId] = { ...(rooms[roomId] ?? initialRoomState), replyingSourceMessageId: messageId };
    })
    .addCase(unsetReplyingSourceMessage, ({ rooms }, { payload: roomId }) => {
      // Without an entry there is no reply to end, and none is created for it.
      const room = rooms[roomId];
      if (room) room.replyingSourceMessageId = null;
    });
});
