import type { AspectRatioLabel, CameraPosition, FlashMode } from 'shared/core/modules/memory';

/** The next of the list, the first after the last, and the first too if the current value isn't there. */
const cycle = <Value, Current>(available: readonly Value[], current: Value | Current): Value | Current =>
  available.length > 0 ? (available[(available.indexOf(current as Value) + 1) % available.length] as Value) : current;

export const cycleCameraPosition = <Current extends CameraPosition | undefined>(
  available: readonly CameraPosition[],
  current: Current,
) => cycle(available, current);

export const cycleAspectRatio = <Current extends AspectRatioLabel | undefined>(
  available: readonly AspectRatioLabel[],
  current: Current,
) => cycle(available, current);

const flashModes: readonly FlashMode[] = ['off', 'on', 'auto'];

export const cycleFlashMode = (current: FlashMode): FlashMode => cycle(flashModes, current);

const flashIcons = { auto: 'flash-auto', on: 'flash', off: 'flash-off' } as const;

export const getIconFromFlashMode = (flashMode: FlashMode) => flashIcons[flashMode];
