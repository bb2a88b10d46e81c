import type { CameraDevice, CameraFormat } from 'platform/camera';
import { ALLOWED_ASPECT_RATIO_LABELS_SET, type AspectRatioLabel } from 'shared/core/modules/memory';

const greatestCommonDivisor = (a: number, b: number): number => (b === 0 ? a : greatestCommonDivisor(b, a % b));

/** The exact ratio in its usual words. Odd sizes have odd ones: 4624 × 3472 is not quite "4:3". */
export function reduceRatio(width: number, height: number): string {
  const divisor = greatestCommonDivisor(Math.max(width, height), Math.min(width, height));
  const ratio = `${width / divisor}:${height / divisor}`;
  return ratio === '8:5' ? '16:10' : ratio;
}

const isOffered = (label: string): label is AspectRatioLabel =>
  (ALLOWED_ASPECT_RATIO_LABELS_SET as ReadonlySet<string>).has(label);

/** Those that the camera takes photos in, in its own order. */
export const getAvailableAspectRatioLabelsForCameraDevice = ({
  formats,
}: CameraDevice): readonly AspectRatioLabel[] => [
  ...new Set(formats.map(({ photoWidth, photoHeight }) => reduceRatio(photoWidth, photoHeight)).filter(isOffered)),
];

const countPixels = ({ photoWidth, photoHeight }: CameraFormat) => photoWidth * photoHeight;

/** The largest photos of this ratio, or the largest of all if the camera takes none of it. */
export function chooseFormat({ formats }: CameraDevice, aspectRatio: number): CameraFormat | undefined {
  const ofRatio = formats.filter(({ photoWidth, photoHeight }) => photoWidth / photoHeight === aspectRatio);
  const candidates = ofRatio.length > 0 ? ofRatio : formats;
  return candidates.reduce<CameraFormat | undefined>(
    (best, format) => (best && countPixels(best) >= countPixels(format) ? best : format),
    undefined,
  );
}
