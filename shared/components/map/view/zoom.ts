import { device } from 'platform/device';

/** What each platform's map can show. */
const [lowest, highest] = { ios: [1, 18] as const, android: [3, 20] as const }[device.operatingSystem];

export const MIN_MAP_ZOOM = lowest;
export const MAX_MAP_ZOOM = highest;
