/*
 * Turns each item received from another app into a text element or a file element, and offers the
 * guards that tell the two apart. An item with a text is passed on as it is; anything else goes
 * through parseFile, whose result decides the element's type.
 */
import type { ReceivedItem } from 'platform/sharing/contract';
import { fileAllocator, imageHelper, type ModernFile, ModernFileHelper } from 'shared/core/files';
import { getAttachmentTypeFromMimeType } from 'shared/core/runtime/helpers';

/** What another app has shared. A link is a text, too. */
export type ExternalElement = { type: 'text'; text: string } | { type: ModernFile['contentType']; file: ModernFile };

/** A picture that cannot be drawn can be sent all the same. */
async function parseFile(item: Extract<ReceivedItem, { path: string }>): Promise<ModernFile> {
  // Path and type are worked out before the try, so an error from either one rejects the parse.
  // Just a failed measurement is forgiven.
  const path = fileAllocator.affirmExternalDevicePath(item.path);
  const type = getAttachmentTypeFromMimeType(item.contentType);
  if (type !== 'image') return ModernFileHelper.any(type, item.name, path);
  try {
    return ModernFileHelper.any(type, item.name, path, { quality: await imageHelper.getQuality(path) });
  } catch (error) {
    console.warn('A shared picture cannot be measured', error);
    // As a document the picture needs no quality, and it also keeps the whole share out of the
    // media flow.
    return ModernFileHelper.any('document', item.name, path);
  }
}

export const ExternalElementHelpers = {
  async parse(item: ReceivedItem): Promise<ExternalElement> {
    if ('text' in item) return { type: 'text', text: item.text };
    const file = await parseFile(item);
    return { type: file.contentType, file };
  },
  isTextExternalElement: (element: ExternalElement): element is Extract<ExternalElement, { text: string }> =>
    element.type === 'text',
  isFileExternalElement: (element: ExternalElement): element is Extract<ExternalElement, { file: ModernFile }> =>
    element.type !== 'text',
};
