import { type ComponentProps, useState } from 'react';
import { StatusBar } from 'react-native';
import { usePhotoEditor } from 'shared/components/photoEditor';
import { Carousel, Color, Spacing, useMaxSafeAreaInsets } from 'shared/uiKit';
import { EditPhotoContext } from './actions/EditPhotoContext';

const margin = { top: Spacing.S8, bottom: Spacing.S8 };

/** The items, but for the last ones: they stay behind the drawing, or the carousel would close with it. */
function useItemsBehindDrawing<Item>(items: readonly Item[], isDrawing: boolean): readonly Item[] {
  const [shown, setShown] = useState(items);
  if (shown === items || (isDrawing && items.length === 0)) return shown;
  setShown(items);
  return items;
}

/** Photos and films over the whole screen, with the phone's own bar as black as they are. */
export function MediaCarousel<Item>({
  items,
  ...props
}: Omit<ComponentProps<typeof Carousel<Item>>, 'open' | 'insets'>) {
  const insets = useMaxSafeAreaInsets(margin);
  // Not in the photo's own page, which goes when a colleague deletes the photo: what is drawn on it can still be sent.
  const { edit, element } = usePhotoEditor();
  const shownItems = useItemsBehindDrawing(items, Boolean(element));
  return (
    <EditPhotoContext value={edit}>
      <StatusBar backgroundColor={Color.BLACK} barStyle="light-content" />
      <Carousel {...props} items={shownItems} open insets={insets} />
      {element}
    </EditPhotoContext>
  );
}
