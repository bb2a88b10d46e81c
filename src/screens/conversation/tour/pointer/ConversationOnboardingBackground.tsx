import { AnimatedArrow } from './AnimatedArrow';
import type { ArrowPlacement } from './arrow';
import { HoleView } from './HoleView';
import { useHole } from './useHole';

export const BACKDROP_COLOR = '#2546CFD9';

export type PointedElement = {
  /** The name under which the element has registered its position. */
  target: string;
  /** Where the arrow stands. */
  placement: ArrowPlacement;
};

type ConversationOnboardingBackgroundProps = { pointer: PointedElement | undefined; onNext: () => void };

/** Dims the conversation but for what is spoken of, and points at that. */
export function ConversationOnboardingBackground({ pointer, onNext }: ConversationOnboardingBackgroundProps) {
  const hole = useHole(pointer?.target);
  return (
    <>
      <HoleView hole={hole} backgroundColor={BACKDROP_COLOR} onPressHole={pointer && onNext} />
      {hole && pointer && <AnimatedArrow hole={hole} placement={pointer.placement} />}
    </>
  );
}
