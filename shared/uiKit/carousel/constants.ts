/** In milliseconds. */
export const CAROUSEL_UI_SHOW_HIDE_MS = 150;
export const CAROUSEL_UI_BACKGROUND = '#00000089';

/** Names for the parts of a page, for whoever needs to find them. */
export const IdentifiableElements = {
  ITEM: 'carousel-item',
  FOOTER: 'carousel-footer',
  IMAGE_MANIPULATION: 'carousel-image-manipulation',
} as const;
