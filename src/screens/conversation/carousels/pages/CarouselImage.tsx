/*
 * Draws one photo of a carousel inside the page frame that photos and films share. The image's
 * load event reports the picture's size, which is kept in state and passed on to the wrapper that
 * handles manipulation. A ref to that wrapper lets the page reset it as soon as another page has
 * the focus.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { ImageAttachment, ImageSize } from 'shared/core/domain/attachment';
import { Image, ImageManipulation, useCarouselIsFocused } from 'shared/uiKit';
import { CarouselImageActions } from '../actions/CarouselImageActions';
import { GenericCarouselAttachment } from './GenericCarouselAttachment';
import type { CarouselPageProps } from './types';

function ImagePage<Item>(props: CarouselPageProps<Item, ImageAttachment>) {
  const { index, item, attachment, onAnswer, onDelete } = props;
  const { original, geolocation } = attachment;
  // Undefined until the first load. A later load with equal width and height keeps the old object,
  // so mediaSize changes only when the numbers do.
  const [size, setSize] = useState<ImageSize>();
  const manipulation = useRef<{ reset(): void }>(null);
  const isFocused = useCarouselIsFocused(index);
  useEffect(() => {
    if (!isFocused) manipulation.current?.reset();
  }, [isFocused]);
  return (
    <GenericCarouselAttachment
      index={index}
      attachment={attachment}
      actions={<CarouselImageActions {...props} />}
      onAnswer={onAnswer && (() => onAnswer(item))}
      onDelete={onDelete && (() => onDelete(item))}
    >
      <ImageManipulation handle={manipulation} mediaSize={size} name={original.filename}>
        <Image
          source={original.downloadUrl}
          preferredSize="large"
          contentFit="contain"
          geolocation={geolocation?.coords}
          style={styles.image}
          onLoad={({ width, height }) =>
            setSize((known) => (known?.width === width && known.height === height ? known : { width, height }))
          }
        />
      </ImageManipulation>
    </GenericCarouselAttachment>
  );
}

/**
 * memo loses the type parameter Item, and the cast gives it back to callers.
 */
export const CarouselImage = memo(ImagePage) as typeof ImagePage;

const styles = StyleSheet.create({ image: { flex: 1 } });
