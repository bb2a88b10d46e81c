/*
 * Draws the tile that leads to adding more files, in two shapes. Without a text it is as wide as
 * the preview tiles and has a larger icon; with one it has no fixed width and grows into the space
 * that the row has left.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { alphaHex, Color, Icon, Pressable, Radius, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { MEDIA_PREVIEW_LIST_HEIGHT } from '../styles';

type AddMoreMediaProps = { onClick: () => void; withText?: boolean };

/** Stands behind the last tile. With a text it takes the rest of the row. */
export function AddMoreMedia({ onClick, withText = false }: AddMoreMediaProps) {
  const { t } = useTranslation();
  return (
    <Pressable
      accessibilityLabel="add more medias"
      onPress={onClick}
      style={dimmedWhilePressed([styles.tile, !withText && styles.square])}
    >
      <Icon name="camera-plus" size={withText ? 'LARGE' : 'XLARGE'} color="WHITE" />
      {withText && (
        <Text color="WHITE" weight="medium" numberOfLines={3} style={styles.text}>
          {t('addMoreMedia')}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The tile sets no height. As an item in a row it is stretched to the height of the preview tiles
 * beside it. `flexShrink` on both tile and text lets a long translation wrap, up to three lines,
 * instead of pushing out of the row.
 */
const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.S8,
    paddingHorizontal: Spacing.S8,
    borderRadius: Radius.MEDIUM,
    backgroundColor: alphaHex(Color.BLACK, 0.3),
  },
  square: { width: MEDIA_PREVIEW_LIST_HEIGHT },
  text: { flexShrink: 1 },
});
