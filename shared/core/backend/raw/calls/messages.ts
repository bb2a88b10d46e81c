import type { RawCoordinates, RawGeolocation, RawText } from '../value';
import type { RawUploadTarget } from './value';

type MessageReference = { roomId: string; messageId: string };

/** The new message carries the optimistic id, which ends the stand-in on the sender's screen. */
type NewMessage = { roomId: string; optimisticId: string; answerTo?: string };

type StoredFile = { filename: string; storagePath: string; optimisticId: string };

type Reaction = MessageReference & { emoji: string };

export type RawSearchResult = {
  /** The message's id. */
  id: string;
  /** The words of the message that were found. */
  matches: readonly string[];
};

export type MessageCalls = {
  acknowledgeReading: { payload: MessageReference; answer: undefined };
  addAudioMessageAtomically: {
    payload: { roomId: string; content: StoredFile; answerTo?: string };
    answer: undefined;
  };
  addFileMessageAtomically: {
    payload: {
      roomId: string;
      content: StoredFile & { caption?: RawText; coords?: RawCoordinates };
      answerTo?: string;
    };
    answer: undefined;
  };
  addGeolocationMessage: { payload: NewMessage & { geolocation: RawGeolocation }; answer: undefined };
  addTextMessage: { payload: NewMessage & { text: RawText }; answer: undefined };
  createFileMessageUploadPath: {
    payload: { roomId: string; filename: string; answerTo?: string };
    answer: RawUploadTarget;
  };
  downloadFileMessages: {
    payload: { roomId: string; messageIds: readonly string[]; type?: 'image' | 'document' };
    /** Opened by the phone's browser, which knows no token. */
    answer: { downloadUrl: string };
  };
  editMessageCaption: { payload: MessageReference & { caption: RawText }; answer: undefined };
  editMessageText: { payload: MessageReference & { text: RawText }; answer: undefined };
  editMessageTranscription: { payload: MessageReference & { transcription: RawText }; answer: undefined };
  forwardMessageInRoom: {
    payload: MessageReference & { destRoomId: string; optimisticId: string; preserveCaptions: boolean };
    answer: undefined;
  };
  reactToMessage: { payload: Reaction; answer: undefined };
  removeMessage: { payload: { messageId: string }; answer: { success: boolean; message?: string } };
  reportViolatingMessage: { payload: MessageReference; answer: undefined };
  /** At most a hundred results, the best first. */
  searchMessagesInRoom: { payload: { roomId: string; search: string }; answer: readonly RawSearchResult[] };
  /** Multipart, with the image as a file part. */
  sendOneshotImage: {
    payload: NewMessage & { caption?: RawText; coords?: RawCoordinates };
    answer: undefined;
  };
  /** Leaves no trace of it. For superadmins. */
  'superadmin-definitivelyRemoveMessage': { payload: { messageId: string }; answer: undefined };
  /** Takes the message's files out of all records. */
  unflagModularFoldersMessage: { payload: MessageReference; answer: undefined };
  unreactToMessage: { payload: Reaction; answer: undefined };
  /** Without a geolocation, removes the one there is. */
  updateMessageAttachmentGeolocation: {
    payload: MessageReference & { geolocation?: RawGeolocation };
    answer: undefined;
  };
};
