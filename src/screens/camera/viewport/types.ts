/** Covers the preview for a moment. */
export type AnimatedCameraOverlayHandle = {
  animateFade(): void;
  animateBorder(): void;
  /** Closes the shutter, so to speak. */
  animateSnap(): void;
};

export type FocusIndicatorHandle = {
  /** In the viewport's points. */
  setFocusIndicatorPosition(point: { x: number; y: number }): void;
};
