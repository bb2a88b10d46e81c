import type { RawUpdateTime } from './value';

export type MapOverlayCalls = {
  /** Multipart, with the overlay as a file part. */
  addMapOverlay: { payload: { requestId: string; poolId: string; name: string }; answer: undefined };
  deleteMapOverlay: { payload: { mapOverlayId: string }; answer: RawUpdateTime };
};
