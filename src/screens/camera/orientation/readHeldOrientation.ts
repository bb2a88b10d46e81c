import type { Gravity } from 'platform/motion';
import type { DeviceOrientation } from 'shared/components/deviceOrientation';

const toDegrees = (radians: number) => (radians * 180) / Math.PI;
const isAroundValue = (value: number, centre: number, distance: number) => Math.abs(value - centre) <= distance;

/**
 * How a capture is held. Unlike a reading for the screen it must not leave open how a plan lies that is photographed on a
 * table: as the phone does. On its head a phone counts as upright. Between two ways of holding it nothing is said.
 */
export function readHeldOrientation({ x, y, z }: Gravity): DeviceOrientation | undefined {
  const pitch = toDegrees(Math.asin(-y / Math.hypot(x, y, z)));
  const roll = toDegrees(Math.atan2(x, z));
  const isFlat = isAroundValue(roll, 0, 25) || isAroundValue(Math.abs(roll), 180, 25);
  if (isAroundValue(pitch, 0, 25) && isFlat) return 'PORTRAIT';
  if (isAroundValue(Math.abs(pitch), 90, 45)) return 'PORTRAIT';
  if (isAroundValue(roll, 90, 45)) return 'LANDSCAPE-LEFT';
  if (isAroundValue(roll, -90, 45)) return 'LANDSCAPE-RIGHT';
  return undefined;
}
