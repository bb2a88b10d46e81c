import type { ImageSize } from 'shared/core/domain/attachment';
import type { LoggedEvent, Point } from './events';

/** Words that somebody has typed and not taken over yet, and the id of the text that they are for. */
export type Writing = { readonly id: number; readonly text: string };

/** What has been done to a photo, and the size of the canvas that it was done on. */
export type Drawing = {
  readonly events: readonly LoggedEvent[];
  readonly canvasSize: ImageSize;
  readonly writing?: Writing;
};

/** What events of any tool may hold: places on the canvas, and ways from the element's own place. */
type Places = { position?: Point; target?: Point; arrowHead?: Point; points?: readonly Point[] };

/** The same on a canvas of another size, where the photo is fitted in and centred too: all stays where it is on the photo. */
export function refit({ events, canvasSize }: Drawing, photo: ImageSize, size: ImageSize): Drawing {
  const getFit = ({ width, height }: ImageSize) => Math.min(width / photo.width, height / photo.height);
  const scale = getFit(size) / getFit(canvasSize);
  const stretch = ({ x, y }: Point): Point => ({ x: x * scale, y: y * scale });
  const move = ({ x, y }: Point): Point => ({
    x: size.width / 2 + (x - canvasSize.width / 2) * scale,
    y: size.height / 2 + (y - canvasSize.height / 2) * scale,
  });
  const refitEvent = (event: LoggedEvent & Places): LoggedEvent => ({
    ...event,
    ...(event.position && { position: move(event.position) }),
    ...(event.target && { target: move(event.target) }),
    ...(event.arrowHead && { arrowHead: stretch(event.arrowHead) }),
    ...(event.points && { points: event.points.map(stretch) }),
  });
  return { events: events.map(refitEvent), canvasSize: size };
}
