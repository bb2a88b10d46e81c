import type { ReceivedItem } from 'platform/sharing/contract';
import { fileAllocator, imageHelper, type ModernFile, ModernFileHelper } from 'shared/core/files';
import { getAttachmentTypeFromMimeType } from 'shared/core/runtime/helpers';

/** What another app has shared. A link is a text, too. */
export type ExternalElement = { type: 'text'; text: string } | { type: ModernFile['contentType']; file: ModernFile };

/** How it gets into a room: looked at and captioned before, sent as it is, or as words to begin a message with. */
export type ShareFlow = 'media' | 'document' | 'text';

export type SharedDetails = { flow: ShareFlow; elements: readonly ExternalElement[] };

/** A picture that cannot be drawn can be sent all the same. */
async function parseFile(item: Extract<ReceivedItem, { path: string }>): Promise<ModernFile> {
  const path = fileAllocator.affirmExternalDevicePath(item.path);
  const type = getAttachmentTypeFromMimeType(item.contentType);
  if (type !== 'image') return ModernFileHelper.any(type, item.name, path);
  try {
    return ModernFileHelper.any(type, item.name, path, { quality: await imageHelper.getQuality(path) });
  } catch (error) {
    console.warn('A shared picture cannot be measured', error);
    return ModernFileHelper.any('document', item.name, path);
  }
}

async function parse(item: ReceivedItem): Promise<ExternalElement> {
  if ('text' in item) return { type: 'text', text: item.text };
  const file = await parseFile(item);
  return { type: file.contentType, file };
}

export const ExternalElementHelpers = {
  isTextExternalElement: (element: ExternalElement): element is Extract<ExternalElement, { text: string }> =>
    element.type === 'text',
  isFileExternalElement: (element: ExternalElement): element is Extract<ExternalElement, { file: ModernFile }> =>
    element.type !== 'text',
};

function chooseFlow(elements: readonly ExternalElement[]): ShareFlow {
  if (elements.every(({ type }) => type === 'text')) return 'text';
  return elements.every(({ type }) => type === 'image' || type === 'video') ? 'media' : 'document';
}

/** Nothing when nothing was shared. */
export async function toSharedDetails(items: readonly ReceivedItem[]): Promise<SharedDetails | undefined> {
  const elements = await Promise.all(items.map(parse));
  return elements.length > 0 ? { flow: chooseFlow(elements), elements } : undefined;
}
