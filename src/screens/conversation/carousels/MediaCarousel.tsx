import type { ComponentProps } from 'react';
import { StatusBar } from 'react-native';
import { Carousel, Color, Spacing, useMaxSafeAreaInsets } from 'shared/uiKit';

const margin = { top: Spacing.S8, bottom: Spacing.S8 };

/** Photos and films over the whole screen, with the phone's own bar as black as they are. */
export function MediaCarousel<Item>(props: Omit<ComponentProps<typeof Carousel<Item>>, 'open' | 'insets'>) {
  const insets = useMaxSafeAreaInsets(margin);
  return (
    <>
      <StatusBar backgroundColor={Color.BLACK} barStyle="light-content" />
      <Carousel {...props} open insets={insets} />
    </>
  );
}
