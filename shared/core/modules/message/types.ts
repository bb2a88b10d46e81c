export type SelectionType = 'notDefined' | 'forward' | 'attach' | 'share';

/** The screen on which the messages were selected. */
export type SelectionSource = 'conversation' | 'photoGallery' | 'documentGallery' | 'directoryList';

/** Messages of a room that are chosen to do something with them. */
export type MessageSelection = {
  /** "notDefined" as long as nobody has said what. */
  selectionType: SelectionType;
  /** Absent while nothing is selected. */
  selectionSource?: SelectionSource;
  /** A dialog is open that acts on the selection. */
  status?: 'inDialogFlow';
  /** By message id, in the order in which they were selected. */
  selection: Readonly<Record<string, true>>;
};

export type MessageRoomState = {
  /** Messages that the user gave to be sent, whatever became of them. */
  sentMessagesCount: number;
  /** What the message being written answers. */
  replyingSourceMessageId: string | null;
  /** The messages that are being fetched by their ids. */
  loadingStates: Readonly<Record<string, true>>;
};

export type MessageState = {
  /** By room id. */
  rooms: Readonly<Record<string, MessageRoomState>>;
  messageSelectionByRoom: Readonly<Record<string, MessageSelection>>;
};

/** The part of the store's state that this domain's selectors read. */
export type MessageSlice = { message: MessageState };
