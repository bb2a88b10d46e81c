import { NavigationContext } from '@react-navigation/native';
import { type RefObject, useContext, useEffect, useLayoutEffect, useRef } from 'react';
import { useAnimationContext } from '../sheet';

/** No screen takes longer to come. A gesture may have kept its end from being told. */
const LONGEST_TRANSITION = 1000;

type Screen = {
  addListener(event: 'transitionStart' | 'transitionEnd', listener: () => void): () => void;
  isFocused(): boolean;
};

/**
 * Gives the field the focus when the screen or the sheet around it has come. A keyboard that rises meanwhile would make
 * both jerk.
 */
export function useInputFocusAfterTransition(input: RefObject<{ focus(): void } | null>, shouldFocus: boolean): void {
  const screen = useContext(NavigationContext) as unknown as Screen | undefined;
  const isScreenComing = useRef(false);
  // Before the screen itself gets to start.
  useLayoutEffect(() => {
    const setComing = (isComing: boolean) => () => {
      isScreenComing.current = isComing;
    };
    const removals = [
      screen?.addListener('transitionStart', setComing(true)),
      screen?.addListener('transitionEnd', setComing(false)),
    ];
    return () => {
      for (const remove of removals) remove?.();
    };
  }, [screen]);

  const { animationState } = useAnimationContext();
  const isSheetThere = animationState === 'entered' || animationState === 'undetermined';
  const isDone = useRef(false);
  useEffect(() => {
    if (!shouldFocus || !isSheetThere || isDone.current) return;
    const focus = () => {
      if (isDone.current) return;
      isDone.current = true;
      // Whoever was quick is on the next screen by now, and has a field there.
      if (screen?.isFocused() ?? true) input.current?.focus();
    };
    const stopListening = screen?.addListener('transitionEnd', focus);
    const latest = setTimeout(focus, LONGEST_TRANSITION);
    const soonest = setTimeout(() => !isScreenComing.current && focus());
    return () => {
      stopListening?.();
      clearTimeout(latest);
      clearTimeout(soonest);
    };
  }, [screen, isSheetThere, shouldFocus, input]);
}
