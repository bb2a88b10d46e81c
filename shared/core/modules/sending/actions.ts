import { createAction } from '@reduxjs/toolkit';
import type { InputPartition } from '../../domain/attachment';
import type { Geolocation } from '../../domain/geolocation';
import type { ModernFile } from '../../files/modernFile';
import type { Coordinates } from '../../runtime/helpers';

export { updateSentMessagesCount } from '../message/actions';

/** Names a message before the back end has given it an id. */
export type UnsentMessageReference = { roomId: string; optimisticId: string };

/** The id is random, made when somebody sends, and stays with the message through every attempt to deliver it. */
export type NewMessage = UnsentMessageReference & { answerTo?: string };

/** The words are trimmed and not empty. */
export const sendTextMessage = createAction<NewMessage & { text: readonly InputPartition[] }>(
  '@message/SEND_TEXT_MESSAGE',
);
export const sendFileMessage = createAction<
  NewMessage & { file: ModernFile; coords?: Coordinates; caption?: readonly InputPartition[]; directoryId?: string }
>('@message/SEND_FILE_MESSAGE');
/** Takes the path of a recording. */
export const sendAudioMessage = createAction<NewMessage & { path: string }>('@message/SEND_AUDIO_MESSAGE');
export const sendGeolocationMessage = createAction<NewMessage & { geolocation: Geolocation }>(
  '@message/SEND_GEOLOCATION_MESSAGE',
);
export const setRoomLocationFromMessage = createAction<{ roomId: string; geolocation: Geolocation }>(
  '@message/SET_ROOM_LOCATION',
);

/** The back end has the message; its stored copy is still to come. */
export const successSendingMessage = createAction<UnsentMessageReference>('@message/SUCCESS_SENDING_MESSAGE');
export const errorSendingMessage = createAction<UnsentMessageReference>('@message/ERROR_SENDING_MESSAGE');
export const retrySendingMessage = createAction<UnsentMessageReference>('@message/RETRY_SENDING_MESSAGE');
export const deleteOptimisticMessage = createAction<UnsentMessageReference>('@message/DELETE_OPTIMISTIC_MESSAGE');
