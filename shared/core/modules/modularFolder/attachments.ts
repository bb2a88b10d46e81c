import type { Attachment } from '../../domain/attachment';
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
