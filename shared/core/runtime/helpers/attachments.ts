type AttachmentType = 'image' | 'video' | 'audio' | 'document';

export function getAttachmentTypeFromMimeType(mimeType: string): AttachmentType {
  const [kind] = mimeType.split('/');
  return kind === 'image' || kind === 'video' || kind === 'audio' ? kind : 'document';
}

/** The converted copy plays on every phone; it isn't there until the back end has made it. */
export const getVideoMedia = <File>(media: { original: File; converted?: { mp4?: File } }): File =>
  media.converted?.mp4 ?? media.original;

export function filterAttachments<Attachment extends { type: string }, Type extends Attachment['type']>(
  attachments: readonly Attachment[] | undefined,
  types: readonly Type[],
): Extract<Attachment, { type: Type }>[] {
  const isWanted = (attachment: Attachment): attachment is Extract<Attachment, { type: Type }> =>
    types.some((type) => type === attachment.type);
  return attachments?.filter(isWanted) ?? [];
}
