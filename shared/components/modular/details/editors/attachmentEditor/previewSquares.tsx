/*
 * Draws the tiles for a row of picture previews: a picture, a picture with a count over it, a
 * spinner and a blank. They all build on the same square, so they line up whichever of them a row
 * mixes. The picture tile can hold two images at once, so that a freshly added picture stays
 * visible while its stored copy loads.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import {
  Color,
  ColorStyle,
  type ColorValue,
  IconSize,
  Image,
  type ImageProps,
  Preloader,
  Pressable,
  Radius,
  resolveColor,
  Text,
} from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/** In pixels. */
export const PREVIEW_IMAGES_MAX_WIDTH = 56;

/** Shares its row with others like it. */
export const PreviewSquare = ({ children, style }: { children?: ReactNode; style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.square, style]}>{children}</View>
);

type ImagePreviewSquareProps = Pick<ImageProps, 'contentFit' | 'preferredSize'> & {
  downloadUrl: string;
  /** The picture's own file, from when it was added here. It stays in sight until the stored copy has come. */
  addedFile?: string;
  /** Seen for as long as the picture is on its way. */
  backgroundColor?: ColorValue;
  accessibilityLabel?: string;
  onPress?: () => void;
  /** Over the picture. */
  children?: ReactNode;
};

/**
 * Later children lie over earlier ones: first the added file, then the stored copy, then the
 * children. While both addresses are the same, only the added file is drawn. Once they differ, the
 * stored copy is mounted on top with the added file as its placeholder, and the file below stays
 * mounted, so the change leaves no empty moment.
 */
export const ImagePreviewSquare = ({
  downloadUrl,
  addedFile,
  contentFit = 'cover',
  preferredSize,
  backgroundColor = 'BACKGROUND_STANDARD',
  accessibilityLabel,
  onPress,
  children,
}: ImagePreviewSquareProps) => (
  <PreviewSquare style={{ backgroundColor: resolveColor(backgroundColor) }}>
    <Pressable
      accessibilityLabel={accessibilityLabel}
      style={dimmedWhilePressed(styles.filling)}
      onPress={() => onPress?.()}
    >
      {addedFile && <Image source={addedFile} contentFit={contentFit} style={StyleSheet.absoluteFill} />}
      {addedFile !== downloadUrl && (
        <Image
          source={downloadUrl}
          placeholder={addedFile ? { uri: addedFile } : undefined}
          preferredSize={preferredSize}
          contentFit={contentFit}
          style={styles.filling}
        />
      )}
      {children}
    </Pressable>
  </PreviewSquare>
);

/** Says how many pictures there are beyond those that show, this one included. */
export const MorePreviewSquare = ({ extraCount, ...picture }: ImagePreviewSquareProps & { extraCount: number }) => (
  <ImagePreviewSquare {...picture}>
    {extraCount !== 0 && (
      <View style={styles.overlay}>
        <Text color="WHITE" selectable={false}>
          +{extraCount}
        </Text>
      </View>
    )}
  </ImagePreviewSquare>
);

/**
 * Has neither a label nor a press handler, so it doesn't count as a picture that can be opened.
 */
export const LoadingPreviewSquare = () => (
  <PreviewSquare style={styles.placeholder}>
    <Preloader size={IconSize.MEDIUM} color="BLACK" />
  </PreviewSquare>
);

export const EmptyPreviewSquare = () => <PreviewSquare style={styles.placeholder} />;

/**
 * Squares share the width evenly and their height follows it. Five of them take at most 5 * 56 =
 * 280 pixels plus gaps, and shrink alike in a narrower row. The hidden overflow clips pictures to
 * the rounded corners.
 */
const styles = StyleSheet.create({
  square: {
    flex: 1,
    maxWidth: PREVIEW_IMAGES_MAX_WIDTH,
    aspectRatio: 1,
    borderRadius: Radius.SMALL,
    overflow: 'hidden',
  },
  filling: { width: '100%', height: '100%' },
  overlay: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: `${Color.BLACK}40`,
  },
  placeholder: { justifyContent: 'center', backgroundColor: ColorStyle.BACKGROUND_STANDARD },
});
