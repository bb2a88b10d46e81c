/*
 * Describes attachments as they are stored, before the normalisers read them. Each kind joins a
 * common base with the parts it needs, and its literal type tells it from the others.
 */
import type { RawCoordinates, RawFile, RawGeolocation, RawSize, RawText, RawTimestamp } from './value';

type RawAttachmentBase = {
  id: string;
  senderUserId: string;
  /** Path of the message that brought the file, if one did. */
  messagePath?: string;
  createdAt: RawTimestamp;
};

/**
 * Images and videos have captions, while audio has a transcription with its own fields for
 * changes.
 */
type RawCaption = {
  caption?: RawText;
  captionModifiedAt?: RawTimestamp;
  captionModifiedBy?: string;
};

type RawPlace = {
  geolocation?: RawGeolocation;
  /** Older files carry the bare coordinates. */
  coords?: RawCoordinates;
};

export type RawImage = RawAttachmentBase &
  RawCaption &
  RawPlace & { type: 'image'; original: RawFile & { size?: RawSize } };

export type RawVideo = RawAttachmentBase &
  RawCaption &
  RawPlace & { type: 'video'; original: RawFile; converted?: { mp4?: RawFile } };

export type RawAudio = RawAttachmentBase & {
  type: 'audio';
  original: RawFile;
  transcription?: RawText;
  transcriptionLocale?: string;
  transcriptionModifiedAt?: RawTimestamp;
};

export type RawDocumentAttachment = RawAttachmentBase & { type: 'document'; original: RawFile };

/**
 * Checking type narrows to one kind. Stored data may still hold kinds outside this union, which
 * readers have to drop.
 */
export type RawAttachment = RawImage | RawVideo | RawAudio | RawDocumentAttachment;
