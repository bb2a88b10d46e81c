import type { Attachment } from '../../domain/attachment';
import type { ModularFolder } from '../../domain/record/types';
import { type ModernFile, ModernFileHelper } from '../../files/modernFile';

/** What only the act of attaching adds. */
type AttachingFields = 'id' | 'createdAt' | 'senderUserId';

type WithoutFields<Kind, Fields extends PropertyKey> = Kind extends unknown ? Omit<Kind, Fields> : never;

export type LocalAttachment = WithoutFields<Attachment, AttachingFields>;

/** Shows a file of this device as the attachment that it'll be once the back end has it. */
export function createLocalAttachmentFromModernFile(file: ModernFile): LocalAttachment | undefined {
  const original = { filename: file.filename, downloadUrl: file.path };
  const coords = ModernFileHelper.getCoordinates(file);
  const geolocation = coords && { coords };
  switch (file.contentType) {
    case 'image':
      return { type: 'image', original, geolocation };
    case 'video':
      return { type: 'video', original, converted: {}, geolocation };
    case 'audio':
    case 'document':
      return { type: file.contentType, original };
    default:
      // A queue may hold what another version of the app has put there.
      return undefined;
  }
}

/** As the record shows the file from now on. Of a file that can't be read nothing but who attached it is known. */
export function createAttachmentFromModernFile(
  id: string,
  senderUserId: string,
  file: ModernFile,
  createdAt = new Date(),
): Attachment {
  const caption = ModernFileHelper.isMedia(file) ? { caption: file.caption } : {};
  const attached = { id, createdAt, senderUserId };
  return { ...createLocalAttachmentFromModernFile(file), ...caption, ...attached } as Attachment;
}

/**
 * The list that a new attachment joins, made where the column has none yet. Without a key it's the first attachment
 * column that the record has. Nothing when the column holds something else.
 */
export function getModularFolderAttachmentValue(
  { properties }: Pick<ModularFolder, 'properties'>,
  columnKey?: string,
): Attachment[] | undefined {
  const key =
    columnKey ?? Object.keys(properties).find((candidate) => properties[candidate]?.columnType === 'attachment');
  if (key === undefined) return undefined;
  const property = properties[key];
  if (property && property.columnType !== 'attachment') return undefined;
  if (property?.value) return property.value;
  const value: Attachment[] = [];
  properties[key] = { ...property, columnType: 'attachment', value };
  // Read anew: a working copy gives what can be changed.
  return properties[key].value as Attachment[];
}
