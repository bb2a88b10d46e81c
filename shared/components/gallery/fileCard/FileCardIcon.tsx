/*
 * Fills a box of fixed size with a preloader while the file is being opened, else with the photo's
 * thumbnail or an icon for the kind of file.
 */
import { StyleSheet, View } from 'react-native';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { Icon, Image, Preloader } from 'shared/uiKit';

const LEFT_CONTAINER_SIZE = 38;

/**
 * Needs an entry for each media type, as the type is the key.
 */
const icons = { image: 'image-01', video: 'play', document: 'file-04' } as const;

/** Shows a photo itself, and of other files what they are. */
export function FileCardIcon({ isLoading, media }: { isLoading: boolean; media: MiniMedia }) {
  // False for videos and documents, and undefined for a photo without a preview, which then gets
  // the "image-01" icon.
  const preview = media.type === 'image' && media.preview?.downloadUrl;
  if (isLoading) {
    return (
      <View style={styles.box}>
        <Preloader size="small" />
      </View>
    );
  }
  return (
    <View style={styles.box}>
      {preview ? (
        <Image source={preview} preferredSize="thumbnail" contentFit="cover" style={StyleSheet.absoluteFill} />
      ) : (
        <Icon name={icons[media.type]} color="ACTION_CTA" />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: LEFT_CONTAINER_SIZE, height: LEFT_CONTAINER_SIZE, alignItems: 'center', justifyContent: 'center' },
});
