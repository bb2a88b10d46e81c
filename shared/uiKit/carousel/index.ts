export { betterMemo } from './betterMemo';
export { Carousel } from './Carousel';
export {
  CarouselContext,
  useCarousel,
  useCarouselIsFocused,
  useCarouselShouldRender,
} from './CarouselContext';
export { CarouselIconButton } from './CarouselIconButton';
export { CarouselUI } from './CarouselUI';
export { CarouselUtils } from './CarouselUtils';
export { CAROUSEL_UI_BACKGROUND, CAROUSEL_UI_SHOW_HIDE_MS, IdentifiableElements } from './constants';
export { ImageManipulation } from './ImageManipulation';
export { useLayoutMeasurer, useWidthMeasurer } from './measurers';
export { useCarouselOpenClose } from './useCarouselOpenClose';
export type { CarouselHandle } from './useFocus';
