import type { Attachment, FileReference, ImageSize, InputPartition } from './attachment';
import type { Geolocation } from './geolocation';

export type { InputPartition } from './attachment';

/** "optimistic": the back end has taken the message, and its copy is not here yet. */
export type SendingStatus = 'persisted' | 'sending' | 'optimistic' | 'error';

/** What a message written by the back end tells. */
export type LogEvent =
  | {
      type: 'folderCreated' | 'folderCompleted' | 'folderUnchecked';
      schemaId: string;
      schemaName: string;
      folderId: string;
      folderName: string;
      /** The record no longer exists. */
      relatedRessourceDeleted: boolean;
    }
  | { type: 'internalMemberJoinedPool'; userId: string; poolId: string }
  | {
      type: 'workflowMessage';
      text: string;
      /** The record that set the workflow off. */
      source?: { type: 'modularFolder'; id: string; schemaId: string };
      relatedRessourceDeleted: boolean;
    };

type MessageBase = {
  id: string;
  roomId: string;
  senderId: string;
  createdAt: Date;
  updatedAt: Date;
};

export type LogMessage = MessageBase & { type: 'log'; event: LogEvent };

export type Reaction = { emoji: string; reactedAt: Date };

type UserMessageBase = MessageBase & {
  /** The id that the sender's device gave the message before it was stored. */
  optimisticId?: string;
  answerTo?: string;
  /** The user who forwarded the message, and the room it came from. */
  forwarded?: { by: string; from: string };
  deletedAt?: Date;
  deletedBy?: string;
  /** By user id. */
  reactions: Record<string, Reaction>;
  /** The records that hold the message: by schema id, then by record id. */
  modularObjects?: Record<string, { isFlagged: boolean; modularFolders: Record<string, true> }>;
  sendingStatus: SendingStatus;
  /** Written by somebody else than the signed-in user. */
  isReply: boolean;
};

export type ImagePreview = FileReference & { size?: ImageSize };

type FileContent = {
  [Type in Attachment['type']]: { type: Type; attachment?: Extract<Attachment, { type: Type }> };
}[Attachment['type']];

/** What a message of each kind holds of its own. */
export type UserMessageContent =
  | { type: 'text'; text: readonly InputPartition[]; textModifiedAt?: Date }
  | FileContent
  /** `thumbnail` shows the map around the place. */
  | { type: 'geolocation'; geolocation: Geolocation; thumbnail?: ImagePreview };

/** Written by a person. */
export type UserMessage = UserMessageBase & UserMessageContent;

export type Message = UserMessage | LogMessage;

export type MessageType = Message['type'];
