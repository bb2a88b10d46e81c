/*
 * Draws one tile of the preview strip: the thumbnail of a file, a frame if it is selected and a
 * badge if it can be deleted. The tile keeps no state; selection, deletion and whether it is in
 * sight are decided by the strip, and presses hand the file back to it.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { type ModernFile, ModernFileHelper } from 'shared/core/files';
import { ColorStyle, Icon, Image, Pressable, Radius, Spacing } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { MEDIA_PREVIEW_LIST_HEIGHT } from '../styles';

type MediaPreviewContentProps = { item: ModernFile; uniqueHash: string };

export function MediaPreviewContent({ item, uniqueHash }: MediaPreviewContentProps) {
  // Files that are not media give an empty tile, which can still be pressed.
  if (!ModernFileHelper.isMedia(item)) return null;
  // There may be no thumbnail. A video then shows just its play icon on the background of the
  // tile.
  const picture = ModernFileHelper.getThumbnail(item);
  return (
    <>
      {picture && <Image source={`${picture}?${uniqueHash}`} fadeDuration={0} style={StyleSheet.absoluteFill} />}
      {item.contentType === 'video' && <Icon name="play" color="WHITE" />}
    </>
  );
}

export type MediaPreviewProps = MediaPreviewContentProps & {
  /** Elsewhere the tile stays empty. */
  isInSight?: boolean;
  isSelected: boolean;
  isDeletable: boolean;
  onPress: (item: ModernFile) => void;
  onDeletePress: (item: ModernFile) => void;
};

/**
 * Out of sight only the content is dropped. The tile keeps its size, so the scroll offsets that
 * the strip computes from the tile width stay right.
 */
export function MediaPreview({
  isInSight = true,
  isSelected,
  isDeletable,
  onPress,
  onDeletePress,
  ...content
}: MediaPreviewProps) {
  const { t } = useTranslation();
  // The badge is a sibling of the tile and not its child, so a press on it deletes without
  // selecting too. Coming later, it lies on top.
  return (
    <View>
      <Pressable
        accessibilityLabel={t('select')}
        aria-selected={isSelected}
        onPress={() => onPress(content.item)}
        style={styles.tile}
      >
        {isInSight && <MediaPreviewContent {...content} />}
        {isSelected && <View style={styles.selection} />}
      </Pressable>
      {isDeletable && (
        <Pressable
          accessibilityLabel={t('del')}
          hitSlop={Spacing.S12}
          onPress={() => onDeletePress(content.item)}
          style={dimmedWhilePressed(styles.deleteBadge)}
        >
          <Icon name="x-close" size={10} color="BLACK" />
        </Pressable>
      )}
    </View>
  );
}

/**
 * Hidden overflow cuts the picture to the rounded corners. The selection frame covers the whole
 * tile and therefore must not take presses itself.
 */
const styles = StyleSheet.create({
  tile: {
    width: MEDIA_PREVIEW_LIST_HEIGHT,
    height: MEDIA_PREVIEW_LIST_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.MEDIUM,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
    overflow: 'hidden',
  },
  selection: {
    ...StyleSheet.absoluteFill,
    borderWidth: 3,
    borderColor: ColorStyle.ACTION_CTA,
    borderRadius: Radius.MEDIUM,
    pointerEvents: 'none',
  },
  deleteBadge: {
    position: 'absolute',
    top: Spacing.S4,
    right: Spacing.S4,
    padding: Spacing.S4,
    borderRadius: Radius.MAXIMUM,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
});
