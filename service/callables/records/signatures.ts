/*
 * Stores the picture of a signature and then puts it into a record's column. storeSignature checks
 * the right to edit, writes the picture and measures it. addSignature takes the measured file and
 * either fills the column or, where the column can't take it, keeps the signature in the room. A
 * repeat is recognised by its download address.
 */
import { createHash } from 'node:crypto';
import { extname } from 'node:path';
import { Refusal } from '../../http/refusal';
import { isLocked } from '../../projections/recordLocks';
import { createAttachment, type MeasuredFile, measureUploadedFiles, uploadFolderOfRoom } from '../attachments';
import type { CallContext, PreparationContext } from '../types';
import { findRecord, type OpenRecord } from './access';
import { keepInRoom, propertyOf } from './attachments';
import { changeRecord } from './editing';

/** Under the same path when it comes again: whoever lost the answer has signed once. */
export async function storeSignature(context: PreparationContext, recordId: string): Promise<MeasuredFile> {
  const { files, parts, user } = context;
  const { record } = findRecord(context, recordId, 'Record.edit');
  const [picture] = parts;
  if (!picture) throw new Refusal(400, 'MissingFile');
  const folder = uploadFolderOfRoom(record.roomId, user);
  const filename = `signature${extname(picture.filename)}`;
  const digest = createHash('sha256').update(picture.content).digest('hex');
  // The digest ties the path to the bytes, so another picture for the same record gets a folder of
  // its own and overwrites nothing.
  const storagePath = `${folder}/${recordId}-${digest}/${filename}`;
  await files.write(storagePath, picture.content);
  const [measured = { filename, storagePath }] = await measureUploadedFiles(files, folder, [{ filename, storagePath }]);
  return measured;
}

export function addSignature(context: CallContext, opened: OpenRecord, key: string, file: MeasuredFile): void {
  const place = opened.places.get(key);
  const before = opened.record.properties[key];
  const signature = createAttachment(context, file);
  const isKnown =
    before?.columnType === 'signature' && before.value?.original.downloadUrl === signature.original.downloadUrl;
  const isOpen =
    !opened.isDeleted && place?.column.definition.type === 'signature' && !isLocked(place, opened.record.properties);
  // A repeat passes an empty change, which leaves the signature and its author as they were, and
  // is not kept in the room either.
  changeRecord(context, opened, isOpen && !isKnown ? { [key]: propertyOf(context, 'signature', signature) } : {});
  if (!isOpen && !isKnown) keepInRoom(context, opened, key, [signature]);
}
