import { type ReactNode, useEffect } from 'react';
import { Easing } from 'react-native-reanimated';
import { useLatest } from '../hooks';
import { useAnimationContext } from '../sheet';
import { SlidingSheet } from '../sheet/bottom/SlidingSheet';
import { type MountedHostProps, SheetHostFrame } from '../sheet/SheetHostFrame';

/** In milliseconds. */
export const DEFAULT_ACTION_SHEET_OPEN_TIME = 300;
const entering = { duration: DEFAULT_ACTION_SHEET_OPEN_TIME, easing: Easing.out(Easing.cubic) };
const leaving = { duration: 200, easing: Easing.in(Easing.quad) };
const opening = { slide: entering, fade: entering };
const closing = { slide: leaving, fade: leaving };

const MountedActionSheet = (props: MountedHostProps) => (
  <SlidingSheet {...props} opening={opening} closing={closing} backdropOpacity={0.4} />
);

type ShownHandler = (isShown: boolean) => void;

/** Lives as long as the sheet is on the screen. */
function ShownReporter({ onModalShown }: { onModalShown: ShownHandler }) {
  const hasEntered = useAnimationContext().animationState === 'entered';
  const latest = useLatest(onModalShown);
  useEffect(() => {
    if (hasEntered) latest.current(true);
  }, [hasEntered, latest]);
  useEffect(() => () => latest.current(false), [latest]);
  return null;
}

export type FreeActionSheetProps = {
  open: boolean;
  onClose: () => void;
  /** Told true once the sheet has come, and false once it has gone. */
  onModalShown?: ShownHandler;
  portalHostname?: string;
  children?: ReactNode;
};

/** A sheet from the bottom with any content, which brings its own surface. */
export const FreeActionSheet = ({ onModalShown, children, ...props }: FreeActionSheetProps) => (
  <SheetHostFrame {...props} MountedHost={MountedActionSheet}>
    {onModalShown && <ShownReporter onModalShown={onModalShown} />}
    {children}
  </SheetHostFrame>
);
