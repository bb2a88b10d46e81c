import { messageHasTranscription } from 'shared/components/message/rules';
import type { Message, MessageType } from 'shared/core/domain/message';
import { type FolderSchema, ZSchemaUtils } from 'shared/core/domain/schema';

/** What a message is for those who file it. Spoken words that are written down as well fit where a text does. */
export type AttachmentKind = MessageType | 'audioWithTranscription';

/** An attachment column in one of its modes, or a column of that type. */
type ColumnTarget = 'gallery' | 'list' | 'longText' | 'geolocation';

const acceptingColumns: Partial<Record<AttachmentKind, readonly ColumnTarget[]>> = {
  text: ['longText'],
  audioWithTranscription: ['longText', 'list'],
  image: ['gallery', 'list'],
  audio: ['list'],
  video: ['list'],
  document: ['list'],
  geolocation: ['geolocation'],
};

export function getColumnTypesFromMessageType(kind: AttachmentKind): readonly ColumnTarget[] {
  const targets = acceptingColumns[kind];
  if (!targets) console.warn('getColumnTypeFromMessageType :: unknown column type for message type :', kind);
  return targets ?? [];
}

/** Each kind once. */
export const getAllMessagesAttachmentTypes = (messages: readonly Message[]): AttachmentKind[] => [
  ...new Set(messages.map((message) => (messageHasTranscription(message) ? 'audioWithTranscription' : message.type))),
];

const doesSchemaHaveColumnType = (schema: FolderSchema, target: ColumnTarget): boolean =>
  target === 'gallery' || target === 'list'
    ? ZSchemaUtils.getAttachmentColumnOfMode(schema, target) !== undefined
    : ZSchemaUtils.hasColumnOfType(schema, target);

/** Whether a record has a place for each of them. */
export const doesSchemaMatchMessageAttachmentTypes = (schema: FolderSchema, kinds: readonly AttachmentKind[]) =>
  kinds.every((kind) => getColumnTypesFromMessageType(kind).some((target) => doesSchemaHaveColumnType(schema, target)));

const directoryKinds: readonly AttachmentKind[] = ['document', 'image', 'video'];

export const doAllMessageAttachmentTypesMatchDirectory = (kinds: readonly AttachmentKind[]) =>
  kinds.every((kind) => directoryKinds.includes(kind));
