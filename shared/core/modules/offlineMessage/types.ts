import type { UnknownAction } from '@reduxjs/toolkit';
import type { ImageSize, InputPartition } from '../../domain/attachment';
import type { Geolocation } from '../../domain/geolocation';
import type { Message } from '../../domain/message';
import type { ModernFile } from '../../files/modernFile';
import type { Coordinates } from '../../runtime/helpers';

type OfflineMessageBase = {
  senderId: string;
  roomId: string;
  /** Made on this device. The back end tells by it whether it has the message already. */
  optimisticId: string;
  /** In milliseconds since the epoch. */
  writtenAt: number;
  answerTo?: string;
  /** The back end has refused it, and nobody has asked to try again. */
  hasError?: boolean;
};

/** The file belongs to the queue and goes with its message, and from there into the directory for which it was meant. */
type FileContent = {
  file: ModernFile;
  caption?: readonly InputPartition[];
  coords?: Coordinates;
  directoryId?: string;
};

export type OfflineMessageContent =
  | { type: 'text'; text: readonly InputPartition[] }
  /** Without width and height when the picture could not be measured. */
  | ({ type: 'image'; size: ImageSize } & FileContent)
  | ({ type: 'video' | 'audio' | 'document' } & FileContent)
  | { type: 'geolocation'; geolocation: Geolocation }
  | { type: 'forwarded'; initialRoomId: string; initialMessage: Message; preserveCaptions: boolean };

/** A message that the back end doesn't have yet, with all that it takes to send it. */
export type OfflineMessage = OfflineMessageBase & OfflineMessageContent;

/** For developers: what happened to the queue, and when. */
export type LoggedAction = { date: number; action: UnknownAction };

export type OfflineMessageState = {
  /** Oldest first. */
  queue: readonly OfflineMessage[];
  /**
   * The back end has these, and the device may not have their documents yet: a start without network would show them
   * nowhere. Their `writtenAt` is the time of the answer.
   */
  answered: readonly OfflineMessage[];
  /** Sent since the queue was last empty. */
  backgroundSessionSentCount: number;
  /** Newest first. */
  lastActions: readonly LoggedAction[];
};

/** The part of the store's state that this domain's selectors read. */
export type OfflineMessageSlice = { offlineMessage: OfflineMessageState };
