/** In the camera's own factors; it opens at the neutral one. */
export type ZoomBoundaries = {
  readonly minZoom: number;
  readonly maxZoom: number;
  readonly neutralZoom: number;
};
