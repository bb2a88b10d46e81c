export { Collapsible } from './Collapsible';
export { FadeIn, type SlideDirection, SlideIn } from './transitions';
export { type AnimationState, usePresence } from './usePresence';
