import type { MiniMedia } from '../../domain/miniMedia';

export type MiniMediaCarousel =
  | { show: false }
  | {
      show: true;
      roomId: string;
      /** Where it opens. */
      messageId: string;
      /** The messages to page through, in this order. All of the room's when left out. */
      mediaIds?: readonly string[];
    };

export type MiniMediaState = {
  /** By room id, each newest first. */
  medias: Readonly<Record<string, { readonly list: readonly MiniMedia[] }>>;
  carousel: MiniMediaCarousel;
  /** What the galleries of documents are searched for. */
  search: string;
};

/** The part of the store's state that this domain's selectors read. */
export type MiniMediaSlice = { miniMedia: MiniMediaState };
