import type { Attachment } from 'shared/core/domain/attachment';
import { filterAttachments } from 'shared/core/runtime/helpers';

/** Where the carousel shows the picture: it pages through films, too. */
export const getCarouselIndex = (attachments: readonly Attachment[], { id }: Attachment): number =>
  filterAttachments(attachments, ['image', 'video']).findIndex((attachment) => attachment.id === id);
