/*
 * Adds files to the attachment columns of a record, deletes them and changes where a photo or
 * video was taken. Each change builds the complete new list of a column and hands it to
 * `changeRecord`, which also raises the record's time. Locks are treated in two ways: `addFiles`
 * sends what finds no place into the room's conversation, while the other changes are refused.
 */
import type { RawAttachment, RawGeolocation, RawProperty, RawText, Stored } from 'shared/core/backend/raw';
import { forbidden, notFound, Refusal } from '../../http/refusal';
import { type ColumnPlace, isLocked } from '../../projections/recordLocks';
import { createAttachment, type MeasuredFile } from '../attachments';
import { addMessage, isKnownMessage, type MessageContent } from '../messages/writing';
import { isGranted } from '../rights';
import type { CallContext } from '../types';
import { locked, type OpenRecord } from './access';
import { changeRecord } from './editing';
import { tellKeptValues } from './keptValues';

export type Attachment = Stored<RawAttachment>;
type Property = Stored<RawProperty>;
type NewFile = MeasuredFile & { text?: Stored<RawText> };

/** The app says this number to whoever meets it. */
const mostFiles = 300;

const isAttachmentColumn = ({ column }: ColumnPlace) => column.definition.type === 'attachment';

/** Those that take files, in the order of the screen: the one that is named, or all. */
const columnsFor = ({ places }: OpenRecord, columnKey?: string): ColumnPlace[] =>
  [...places.values()].filter(
    (place) => isAttachmentColumn(place) && (columnKey === undefined || place.column.key === columnKey),
  );

/** A gallery shows photos and videos only. */
const takes = ({ column: { definition } }: ColumnPlace, { type }: Attachment): boolean =>
  definition.type === 'attachment' && (definition.mode !== 'gallery' || type === 'image' || type === 'video');

/**
 * Gives an empty list for a key without a value, a value of another type or one that was emptied,
 * so callers need not tell these apart.
 */
export const filesIn = ({ record }: Pick<OpenRecord, 'record'>, key: string): readonly Attachment[] => {
  const property = record.properties[key];
  return (property?.columnType === 'attachment' && property.value) || [];
};

export const propertyOf = (
  { now, user }: CallContext,
  columnType: 'attachment' | 'signature',
  value: readonly Attachment[] | Attachment,
) => ({ columnType, value, updatedAt: now, updatedBy: user.userId }) as Property;

/**
 * Photos taken without network may find their section locked, their column gone or full. They go into the conversation:
 * the phone deletes its own copies.
 */
export function keepInRoom(context: CallContext, opened: OpenRecord, key: string, files: readonly Attachment[]): void {
  const { roomId } = opened.record;
  // Each by its address: whoever lost the answer sends the same again.
  const toMessage = ({ original }: Attachment) => ({ roomId, optimisticId: original.downloadUrl });
  // Has to run before the messages are added, since afterwards each file would count as known. If
  // nothing is left, the call was a repeat, and the kept values are not told a second time.
  const added = files.filter((attachment) => !isKnownMessage(context, toMessage(attachment)));
  if (added.length === 0) return;
  for (const attachment of added) {
    addMessage(context, toMessage(attachment), { type: attachment.type, attachment } as MessageContent);
  }
  tellKeptValues(context, opened, { [key]: propertyOf(context, 'attachment', added) });
}

/**
 * What came along with the file depends on its type: a document keeps neither text nor
 * coordinates, a sound recording keeps the text as its transcription, and photos and videos keep
 * both.
 */
function toAttachment(context: CallContext, { text, coords, ...file }: NewFile): Attachment {
  const attachment = createAttachment(context, file);
  if (attachment.type === 'document') return attachment;
  if (attachment.type === 'audio') return { ...attachment, transcription: text };
  return { ...attachment, caption: text, geolocation: coords && { coords } };
}

/** Answers the ids of the new attachments in the order of the files. */
export function addFiles(
  context: CallContext,
  opened: OpenRecord,
  columnKey: string | undefined,
  files: readonly NewFile[],
): string[] {
  // Made before a place is looked for, because the files are needed either way: in the column or
  // in the conversation.
  const added = files.map((file) => toAttachment(context, file));
  const isOpen = (place: ColumnPlace) => !opened.isDeleted && !isLocked(place, opened.record.properties);
  // Without a named column this is the first unlocked one. If that one is full, no other column is
  // tried.
  const open = columnsFor(opened, columnKey).find(isOpen);
  const key = open?.column.key ?? columnKey ?? '';
  const present = filesIn(opened, key);
  // The files stay together: with 298 present, two more make 300 and fit; with 299 they would make
  // 301, and both go into the conversation.
  if (open && present.length + added.length <= mostFiles) {
    changeRecord(context, opened, { [key]: propertyOf(context, 'attachment', [...present, ...added]) });
  } else {
    // Writes no value, but raises the time of a record that still exists, as the client waits for
    // that.
    changeRecord(context, opened, {});
    keepInRoom(context, opened, key, added);
  }
  return added.map(({ id }) => id);
}

/** Puts files into the columns that take them. Answers how many found a place. */
export function placeFiles(
  context: CallContext,
  opened: OpenRecord,
  columnKey: string | undefined,
  files: readonly Attachment[],
): Attachment[] {
  const open = columnsFor(opened, columnKey).filter((place) => !isLocked(place, opened.record.properties));
  // Refuses only if there are columns and all of them are locked. If none takes files, the call
  // goes on and answers an empty list.
  if (open.length === 0 && columnsFor(opened, columnKey).length > 0) throw locked();
  // Copies the lists, because files are pushed into them below and the opened record must keep its
  // old values for comparison.
  const columns = new Map(open.map((place) => [place, [...filesIn(opened, place.column.key)]]));
  // Each file goes to the first open column that takes it: a document passes over a gallery and
  // lands in the next ordinary column. A file whose id is already there is not added twice but
  // still counts as placed.
  const placed = files.filter((file) => {
    const column = [...columns].find(([place]) => takes(place, file))?.[1];
    if (!column?.some(({ id }) => id === file.id)) column?.push(file);
    return column !== undefined;
  });
  // Checked before anything is written, so one column that is too full leaves the whole record as
  // it was.
  if ([...columns.values()].some(({ length }) => length > mostFiles)) {
    throw new Refusal(400, 'AttachmentCountExceededError');
  }
  const values = [...columns].map(([{ column }, value]) => [column.key, propertyOf(context, 'attachment', value)]);
  changeRecord(context, opened, Object.fromEntries(values));
  return placed;
}

type Found = { place: ColumnPlace; files: readonly Attachment[]; file: Attachment };

function findFile(opened: OpenRecord, id: string, columnKey?: string): Found | undefined {
  for (const place of columnsFor(opened, columnKey)) {
    const files = filesIn(opened, place.column.key);
    const file = files.find((each) => each.id === id);
    if (file) return { place, files, file };
  }
  return undefined;
}

/** Whoever deletes what is gone already has what they want. Answers what was deleted. */
export function deleteFile(
  context: CallContext,
  opened: OpenRecord,
  id: string,
  columnKey?: string,
): Attachment | undefined {
  const found = findFile(opened, id, columnKey);
  if (!found) {
    // Comes before the check of the lock, so repeating a deletion succeeds even if the section has
    // been locked since.
    changeRecord(context, opened, {});
    return undefined;
  }
  const { place, files, file } = found;
  if (isLocked(place, opened.record.properties)) throw locked();
  const others = files.filter((each) => each !== file);
  changeRecord(context, opened, { [place.column.key]: propertyOf(context, 'attachment', others) });
  return file;
}

export function moveFile(
  context: CallContext,
  opened: OpenRecord,
  id: string,
  geolocation: Stored<RawGeolocation> | undefined,
): void {
  const found = findFile(opened, id);
  // A file that was not found has no type and fails both comparisons, so this one line covers
  // missing files as well as documents and sound recordings.
  if (found?.file.type !== 'image' && found?.file.type !== 'video') throw notFound('Attachment');
  const { place, files, file } = found;
  const isOwn = file.senderUserId === context.user.userId;
  // People may move their own files without `Room.correct`. The lock checked next holds for
  // everybody, the sender included.
  if (!isOwn && !isGranted(context, opened.record.poolId, 'Room.correct')) throw forbidden();
  if (isLocked(place, opened.record.properties)) throw locked();
  // Only the one file is replaced, and the order stays. Its own `coords` are cleared so that no
  // older place remains beside the new one; without a `geolocation` the file ends up with no
  // place.
  const changed = files.map((each) =>
    each === file ? ({ ...file, geolocation, coords: undefined } as Attachment) : each,
  );
  changeRecord(context, opened, { [place.column.key]: propertyOf(context, 'attachment', changed) });
}
