/*
 * Holds the pure rules for choosing between saved and available values, for telling whether a list
 * or range has changed, and for limiting the zoom.
 */
import type { ZoomBoundaries } from './types';

/** What was chosen the last time, if this phone has it. */
const selectFromAvailable = <Value>(available: readonly Value[], saved: Value): Value | undefined =>
  available.includes(saved) ? saved : available[0];

/**
 * With "front" saved and only "back" available this gives "back". An empty list gives undefined.
 */
export const getSelectedCameraPositionFromAvailable = selectFromAvailable;
export const getSelectedAspectRatioLabelFromAvailable = selectFromAvailable;

/**
 * Order counts: the same values in another order are a different list.
 */
const isSameList = <Value>(one: readonly Value[], other: readonly Value[]): boolean =>
  one.length === other.length && one.every((value, index) => value === other[index]);

export const compareAvailableCameraPositions = isSameList;
export const compareAvailableAspectRatioLabels = isSameList;

export const compareZoomBoundaries = (one: ZoomBoundaries, other: ZoomBoundaries): boolean =>
  one.maxZoom === other.maxZoom && one.minZoom === other.minZoom && one.neutralZoom === other.neutralZoom;

/** Further than this a phone only enlarges its own noise. */
const LARGEST_ZOOM = 30;

/**
 * Only the upper end is cut: a maximum of 100 becomes 30, while 8 stays 8.
 */
export const getClampedZoomBoundaries = ({ minZoom, maxZoom, neutralZoom }: ZoomBoundaries): ZoomBoundaries => ({
  minZoom,
  maxZoom: Math.min(maxZoom, LARGEST_ZOOM),
  neutralZoom,
});
