import { createContext, useContext } from 'react';
import type { AnimationState } from '../motion';

export const AnimationContext = createContext<{ readonly animationState: AnimationState }>({
  animationState: 'undetermined',
});

/** How far the sheet around has come. Without one it's "undetermined", which counts as "entered". */
export const useAnimationContext = () => useContext(AnimationContext);
