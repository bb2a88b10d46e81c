/** In points. The preview and what lies over its edge start below it. */
export const HEADER_HEIGHT = 56;
