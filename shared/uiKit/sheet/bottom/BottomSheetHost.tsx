/*
 * Joins the sliding sheet to the frame that mounts it on demand, with the same timings for opening
 * and closing.
 */
import { Easing } from 'react-native-reanimated';
import { type MountedHostProps, SheetHostFrame } from '../SheetHostFrame';
import type { SheetHostProps } from '../types';
import { BACKDROP_OPACITY, BOTTOM_SHEET_ANIMATION_DURATION } from './constants';
import { SlidingSheet } from './SlidingSheet';

const passage = {
  slide: { duration: BOTTOM_SHEET_ANIMATION_DURATION, easing: Easing.bezier(0.25, 0.1, 0.25, 1) },
  fade: { duration: BOTTOM_SHEET_ANIMATION_DURATION },
};

/**
 * Defined outside the host on purpose: a component made during rendering would be a new type each
 * time, and React would remount the sheet.
 */
const MountedHost = (props: MountedHostProps) => (
  <SlidingSheet {...props} opening={passage} closing={passage} backdropOpacity={BACKDROP_OPACITY} />
);

export const BottomSheetHost = (props: SheetHostProps) => <SheetHostFrame {...props} MountedHost={MountedHost} />;
