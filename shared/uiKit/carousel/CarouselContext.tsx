import type { ComponentType, ReactNode } from 'react';
import { createMeshContext, useMeshContext } from '../hooks';
import { CarouselUtils } from './CarouselUtils';
import type { Slots } from './slots';

type CarouselFields = Slots & {
  /** Index of the page that is looked at. */
  focused: number;
  /** Whether the bars are shown. */
  displayUi: boolean;
  Page: ComponentType<{ index: number; children?: ReactNode }>;
};

export const CarouselContext = createMeshContext<CarouselFields>();

export const useCarousel = (): CarouselFields => useMeshContext(CarouselContext);

export const useCarouselIsFocused = (index: number): boolean =>
  useMeshContext(CarouselContext, ({ focused }) => focused === index);

export const useCarouselShouldRender = (index: number): boolean =>
  useMeshContext(CarouselContext, ({ focused }) => CarouselUtils.shouldRender(index, focused));

/** Draws a page's content only near the focused page. */
export const Page = ({ index, children }: { index: number; children?: ReactNode }) =>
  useCarouselShouldRender(index) ? children : null;
