/** In pixels. The tip, which designates the place, is in the middle of the lower edge. */
export const markerSize = { height: 86, width: 78 } as const;
/** Room for the pill, which reaches over the corner of the frame. */
export const markerOffset = { left: 12, top: 13 } as const;
export const markerSelectedScale = 1.075;
export const PILL_MAX_COUNT = 99;
