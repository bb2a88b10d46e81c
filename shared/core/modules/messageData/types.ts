import type { MessageDocument } from '../../backend/documents';
import type { Messages } from '../message/order';
import type { MessageLinkedList } from '../messageWindow/linkedList';

/** Both only grow. */
export type MessageIO = {
  /** The user's own messages put into the room. */
  readonly sent: number;
  /** Stored messages that arrived while the room was open. */
  readonly persisted: number;
};

export type MessageDataState = {
  /** By room id, then by message id. Unconfirmed messages are among them. */
  messages: Readonly<Record<string, Messages>>;
  /** By room id: which of the messages are loaded without a gap. */
  linkedLists: Readonly<Record<string, MessageLinkedList>>;
  /** The stored documents of all rooms' messages: the next page starts after one of them. */
  messageDocs: Readonly<Record<string, MessageDocument>>;
  /** By room id. */
  messageIO: Readonly<Record<string, MessageIO>>;
};

/** The part of the store's state that this domain's selectors read. */
export type MessageDataSlice = { messageData: MessageDataState };
