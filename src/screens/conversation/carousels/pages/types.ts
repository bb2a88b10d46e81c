import type { ImageAttachment, VideoAttachment } from 'shared/core/domain/attachment';
import type { Geolocation } from 'shared/core/domain/geolocation';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';

type MediaAttachment = ImageAttachment | VideoAttachment;

/** What a page of any carousel is given. `Item` is whatever that carousel pages through. */
export type CarouselPageProps<Item, Attachment extends MediaAttachment = MediaAttachment> = {
  index: number;
  item: Item;
  roomId: string;
  attachment: Attachment;
  /** Where a photo goes that was drawn on. */
  uploadContext: MediaSenderContext;
  onClose: () => void;
  /** These three are there for whoever may do it. */
  onAnswer?: (item: Item) => void;
  onLocationChange?: (item: Item, geolocation: Geolocation | undefined) => void;
  onDelete?: (item: Item) => void;
};
