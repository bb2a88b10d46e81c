/*
 * Shows a single picture in an overlay sheet, with the carousel as its frame. Whoever uses the
 * sheet opens it with a file reference, which arrives as the props of the content, together with
 * the function that closes it. The carousel gets a list of one, keyed by the address of the
 * picture.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { FileReference, ImageSize } from 'shared/core/domain/attachment';
import { Carousel, Image, ImageManipulation, Sheet, Spacing, useMaxSafeAreaInsets } from 'shared/uiKit';

const sheet = Sheet({ default: 'overlay' });

const getAddress = ({ downloadUrl }: FileReference) => downloadUrl;

const Picture = ({ downloadUrl, filename }: FileReference) => {
  // Undefined until the picture has loaded. The image then reports its size, and the manipulation
  // around it is drawn again with it.
  const [size, setSize] = useState<ImageSize>();
  return (
    <ImageManipulation path={downloadUrl} name={filename} mediaSize={size}>
      <Image
        source={downloadUrl}
        preferredSize="large"
        contentFit="contain"
        alt={filename}
        style={styles.picture}
        onLoad={setSize}
      />
    </ImageManipulation>
  );
};

function FullscreenImage({ downloadUrl, filename, onClose }: FileReference & { onClose: () => void }) {
  const insets = useMaxSafeAreaInsets({ top: Spacing.S8, bottom: Spacing.S8 });
  return (
    <sheet.Content>
      <Carousel
        open
        items={[{ downloadUrl, filename }]}
        keyExtractor={getAddress}
        renderItem={({ item }) => <Picture {...item} />}
        insets={insets}
        onClose={onClose}
      />
    </sheet.Content>
  );
}

/** A picture over the whole screen. */
export const DetailsEditorFullscreenImageSheet = sheet.create<FileReference>(() => FullscreenImage);

const styles = StyleSheet.create({ picture: { width: '100%', height: '100%' } });
