import type { AlertType } from 'shared/core/modules/alert';
import type { IconName } from '../icons';
import { Color, ColorStyle, rainbowColors } from '../theme';

export type ToastKind = AlertType;

export const toastKinds: Readonly<Record<ToastKind, { readonly color: string; readonly icon: IconName }>> = {
  info: { color: Color.BLUE_AZURE, icon: 'info-circle' },
  // The palette's plain orange would leave white letters unreadable in the sun.
  warn: { color: rainbowColors[2], icon: 'alert-triangle' },
  error: { color: ColorStyle.ACTION_DESCTRUCTIVE, icon: 'alert-circle' },
  success: { color: Color.GREEN_LAGOON, icon: 'info-circle' },
};

const SHORTEST_STAY = 3000;
const LONGEST_STAY = 8000;
const READING_TIME_PER_CHARACTER = 60;

/** How long a toast stays, in milliseconds: as long as one needs to notice and to read it. */
export const getStay = (...texts: readonly string[]): number =>
  Math.min(LONGEST_STAY, SHORTEST_STAY + texts.join('').length * READING_TIME_PER_CHARACTER);
