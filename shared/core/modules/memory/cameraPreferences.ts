/**
 * Holds the camera settings to choose from, with sets for membership tests, the number behind each
 * ratio label, and the defaults that state.ts starts from and returns to at sign-out.
 */
export type CameraPosition = 'front' | 'back';
export type AspectRatioLabel = '4:3' | '16:9';
export type FlashMode = 'off' | 'on' | 'auto';

export const ALLOWED_CAMERA_POSITIONS_SET: ReadonlySet<CameraPosition> = new Set(['front', 'back']);
export const ALLOWED_ASPECT_RATIO_LABELS_SET: ReadonlySet<AspectRatioLabel> = new Set(['4:3', '16:9']);
export const ASPECT_RATIO_FOR_LABEL: Readonly<Record<AspectRatioLabel, number>> = { '4:3': 4 / 3, '16:9': 16 / 9 };

export const PREFERRED_ASPECT_RATIO_LABEL: AspectRatioLabel = '16:9';
export const PREFERRED_CAMERA_POSITION: CameraPosition = 'back';
export const PREFERRED_FLASH_MODE: FlashMode = 'off';
