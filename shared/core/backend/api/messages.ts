/*
 * Gives the calls on messages. Some answer with the bare result and others with {data: result}, so
 * a caller has to know which it uses. A small image takes two steps: `createOneshotForm` packs the
 * payload and the file into a form, which `sendOneshotImage` then sends.
 */
import { httpsCallableRaw, type Payload } from '../callApi';
import type { RawCoordinates, RawText } from '../raw';
import { givesAnswer, givesResult } from './answers';
import { createFormWithFile, type DeviceFile } from './multipart';

const searchMessagesInRoom = givesResult('searchMessagesInRoom');

type OneshotImage = {
  roomId: string;
  optimisticId: string;
  answerTo?: string;
  content: { file: DeviceFile; caption?: RawText; coords?: RawCoordinates };
};

export const messageApi = {
  acknowledgeReading: givesResult('acknowledgeReading'),
  addAudioMessageAtomically: givesResult('addAudioMessageAtomically'),
  addFileMessageAtomically: givesResult('addFileMessageAtomically'),
  addGeolocationMessage: givesResult('addGeolocationMessage'),
  addTextMessage: givesResult('addTextMessage'),
  /** For `sendOneshotImage`, which can then leave at once. */
  createOneshotForm({ roomId, optimisticId, answerTo, content: { file, caption, coords } }: OneshotImage) {
    // The annotation lets the compiler check the fields, since `createFormWithFile` takes any
    // payload. An absent `answerTo`, `caption` or `coords` drops out of the JSON.
    const payload: Payload<'sendOneshotImage'> = { roomId, optimisticId, answerTo, caption, coords };
    // Fails here, before the sending, when the file is gone.
    return createFormWithFile(payload, file);
  },
  createFileMessageUploadPath: givesResult('createFileMessageUploadPath'),
  downloadFileMessages: givesResult('downloadFileMessages'),
  editMessageCaption: givesAnswer('editMessageCaption'),
  editMessageText: givesAnswer('editMessageText'),
  editMessageTranscription: givesAnswer('editMessageTranscription'),
  forwardMessageInRoom: givesResult('forwardMessageInRoom'),
  reactToMessage: givesResult('reactToMessage'),
  removeMessage: givesAnswer('removeMessage'),
  reportViolatingMessage: givesResult('reportViolatingMessage'),
  // The call knows the query as `search`. Blanks around it are kept.
  searchMessagesInRoom: ({ roomId, query }: { roomId: string; query: string }) =>
    searchMessagesInRoom({ roomId, search: query }),
  /** Sends a small image with the message itself, without an upload before it. */
  sendOneshotImage: httpsCallableRaw('sendOneshotImage'),
  unflagModularFoldersMessage: givesAnswer('unflagModularFoldersMessage'),
  unreactToMessage: givesResult('unreactToMessage'),
  updateMessageAttachmentGeolocation: givesAnswer('updateMessageAttachmentGeolocation'),
};
