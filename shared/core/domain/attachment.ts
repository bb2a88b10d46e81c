import { hasGeolocation } from '../runtime/helpers';
import type { ATTACHMENT_TYPES } from './constants';
import type { Geolocation } from './geolocation';

export type FileReference = { filename: string; downloadUrl: string };

/** In pixels. */
export type ImageSize = { width: number; height: number };

/** A piece of a message's text, a caption or a transcription. */
export type InputPartition =
  { type: 'text'; content: string } | { type: 'mention'; userId: string } | { type: 'mention-everyone' };

type AttachmentBase = {
  id: string;
  senderUserId: string;
  /** Path of the message that brought the file, if one did. */
  messagePath?: string;
  original: FileReference;
  createdAt: Date;
};

type Captioned = {
  caption?: readonly InputPartition[];
  captionModifiedAt?: Date;
  captionModifiedBy?: string;
};

type Located = { geolocation?: Geolocation };

export type ImageAttachment = AttachmentBase & Captioned & Located & { type: 'image'; size?: ImageSize };

export type VideoAttachment = AttachmentBase &
  Captioned &
  Located & {
    type: 'video';
    /** A copy that every phone can play, once the back end has made it. */
    converted?: { mp4?: FileReference };
  };

export type AudioAttachment = AttachmentBase & {
  type: 'audio';
  transcription?: readonly InputPartition[];
  transcriptionLocale?: string;
  transcriptionModifiedAt?: Date;
};

export type DocumentAttachment = AttachmentBase & { type: 'document' };

/** A stored file of a message or of a record. */
export type Attachment = ImageAttachment | VideoAttachment | AudioAttachment | DocumentAttachment;

export type AttachmentType = (typeof ATTACHMENT_TYPES)[number];

type WithGPS<Item> = Item & { geolocation: Geolocation };

const isLocated = <Item extends Located>(attachment: Item): attachment is WithGPS<Item> =>
  hasGeolocation(attachment.geolocation);

export const getAttachmentWithGPS = <Item extends Located>(attachments: readonly Item[]): WithGPS<Item>[] =>
  attachments.filter(isLocated);

/** As `getAttachmentWithGPS`, each with its place in the whole list, where a carousel opens. */
export const getIndexedAttachmentWithGPS = <Item extends Located>(
  attachments: readonly Item[],
): WithGPS<Item & { originalIndex: number }>[] =>
  getAttachmentWithGPS(attachments.map((attachment, originalIndex) => ({ ...attachment, originalIndex })));
