import type { Gravity } from 'platform/motion';

/** How the phone is held, as seen from the front. */
export type DeviceOrientation = 'PORTRAIT' | 'PORTRAIT-UPSIDEDOWN' | 'LANDSCAPE-LEFT' | 'LANDSCAPE-RIGHT';

/** Of a phone that lies flatter than this nobody can say which way is up. */
const MOST_FLAT = Math.cos(Math.PI / 6);

export function readOrientation({ x, y, z }: Gravity): DeviceOrientation | undefined {
  if (Math.abs(z) >= MOST_FLAT * Math.hypot(x, y, z)) return undefined;
  if (Math.abs(y) >= Math.abs(x)) return y > 0 ? 'PORTRAIT' : 'PORTRAIT-UPSIDEDOWN';
  return x > 0 ? 'LANDSCAPE-LEFT' : 'LANDSCAPE-RIGHT';
}
