/** A picture that is enlarged within its page, and moved there. Both are counted from the middle of the page. */
export type Zoom = { scale: number; x: number; y: number };
type Point = { x: number; y: number };
type Size = { width: number; height: number };

export const unzoomed: Zoom = { scale: 1, x: 0, y: 0 };
export const LARGEST_SCALE = 6;

const clamp = (value: number, limit: number) => {
  'worklet';
  return Math.min(limit, Math.max(-limit, value));
};

/** Enlarged so much, with the part that was under `from` now under `to`. */
export function zoomAt(zoom: Zoom, scale: number, from: Point, to: Point = from): Zoom {
  'worklet';
  const nextScale = Math.min(LARGEST_SCALE, Math.max(1, scale));
  const growth = nextScale / zoom.scale;
  return { scale: nextScale, x: to.x - (from.x - zoom.x) * growth, y: to.y - (from.y - zoom.y) * growth };
}

/** Moved back so far that no edge of the picture is within the page while there is more of it beyond the other one. */
export function keepInPage({ scale, x, y }: Zoom, page: Size, media: Size = page): Zoom {
  'worklet';
  const fit = Math.min(page.width / media.width, page.height / media.height);
  const getRoom = (side: number, pageSide: number) => Math.max(0, (side * fit * scale - pageSide) / 2);
  return { scale, x: clamp(x, getRoom(media.width, page.width)), y: clamp(y, getRoom(media.height, page.height)) };
}
