import type { RawAttachment } from './attachment';
import type { RawFile, RawGeolocation, RawText, RawTimestamp } from './value';

type RawMessageBase = {
  roomId: string;
  senderId: string;
  createdAt: RawTimestamp;
  /** Raised by every change, reactions included: open conversations ask for what changed since. */
  updatedAt: RawTimestamp;
};

export type RawReaction = { emoji: string; reactedAt: RawTimestamp };

type RawUserMessageBase = RawMessageBase & {
  /** The id under which the sender's device shows the message until this document arrives. */
  optimisticId?: string;
  answerTo?: string;
  /** The person who forwarded the message, and the room it came from. */
  forwarded?: { by: string; from: string };
  deletedAt?: RawTimestamp;
  deletedBy?: string;
  /** By user id. */
  reactions?: Readonly<Record<string, RawReaction>>;
  /** The records that hold the message: by schema id, then by record id. */
  modularObjects?: Readonly<Record<string, { isFlagged: boolean; modularFolders: Readonly<Record<string, true>> }>>;
};

export type RawTextMessage = RawUserMessageBase & { type: 'text'; text: RawText; textModifiedAt?: RawTimestamp };

export type RawFileMessage = {
  [Type in RawAttachment['type']]: RawUserMessageBase & {
    type: Type;
    attachment: Extract<RawAttachment, { type: Type }>;
  };
}[RawAttachment['type']];

export type RawGeolocationMessage = RawUserMessageBase & {
  type: 'geolocation';
  geolocation: RawGeolocation;
  /** A picture of the map around the place. */
  thumbnail?: { width: number; height: number; file: RawFile };
};

export type RawLogEvent =
  | {
      type: 'folderCreated' | 'folderCompleted' | 'folderUnchecked';
      schemaId: string;
      schemaName: string;
      folderId: string;
      folderName: string;
      /** False from the start: the log opens the record only while this says so. */
      relatedRessourceDeleted: boolean;
    }
  | { type: 'internalMemberJoinedPool'; userId: string; poolId: string }
  | {
      type: 'workflowMessage';
      text: string;
      source?: { type: 'modularFolder'; id: string; schemaId: string };
      relatedRessourceDeleted: boolean;
    };

export type RawLogMessage = RawMessageBase & { type: 'log'; event: RawLogEvent };

export type RawUserMessage = RawTextMessage | RawFileMessage | RawGeolocationMessage;

export type RawMessage = RawUserMessage | RawLogMessage;
