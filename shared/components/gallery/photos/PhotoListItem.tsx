/*
 * Draws one photo at the height of its line, with a width that getWidthAtHeight derives from it. A
 * tap opens or selects depending on the props, and a long press flips the selection. The item
 * holds no state: the gallery gets the message id and the wanted value, and passes the new state
 * down.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { MiniImage } from 'shared/core/domain/miniMedia';
import { Image, Pressable } from 'shared/uiKit';
import { Color, IconSize } from 'shared/uiKit/theme';
import { Checkbox } from '../Checkbox';
import { getWidthAtHeight } from './layout';

const CHECKBOX_PADDING = 4;
const CHECKBOX_SIZE = IconSize.LARGE;
/**
 * The least height at which the checkbox fits with its padding above and below. An icon of 24, for
 * example, would give 2 * 4 + 24 = 32.
 */
export const ITEM_MIN_HEIGHT = 2 * CHECKBOX_PADDING + CHECKBOX_SIZE;

type PhotoListItemProps = {
  image: MiniImage;
  imageHeight: number;
  shouldDisplayCheckbox: boolean;
  allowSelection: boolean;
  selected: boolean;
  disabled: boolean;
  onPress: (messageId: string) => void;
  onSelect: (messageId: string, selected: boolean) => void;
};

export const PhotoListItem = memo(function PhotoListItem(props: PhotoListItemProps) {
  const { image, imageHeight, shouldDisplayCheckbox, allowSelection, selected, disabled, onPress, onSelect } = props;
  const { t } = useTranslation();
  const flip = () => onSelect(image.messageId, !selected);
  // Both are needed: without allowSelection the veil may appear, but no checkbox does and a tap
  // goes to onPress.
  const isSelecting = allowSelection && shouldDisplayCheckbox;
  // "disabled" holds back only changes to the selection. Outside of selecting, a tap still reaches
  // onPress.
  const press = () => {
    if (!isSelecting) onPress(image.messageId);
    else if (!disabled) flip();
  };
  return (
    <View style={[styles.photo, { width: getWidthAtHeight(image, imageHeight), height: imageHeight }]}>
      <Pressable
        accessibilityLabel={t(isSelecting ? 'select' : 'openMedia')}
        aria-selected={selected}
        style={StyleSheet.absoluteFill}
        onPress={press}
        onLongPress={disabled ? undefined : flip}
      >
        <Image
          source={image.preview.downloadUrl}
          preferredSize="thumbnail"
          contentFit="cover"
          style={StyleSheet.absoluteFill}
        />
        {shouldDisplayCheckbox && (
          <View style={[StyleSheet.absoluteFill, styles.veil, selected && styles.selectedVeil]} />
        )}
      </Pressable>
      {isSelecting && (
        <View style={styles.checkbox}>
          <Checkbox
            size={CHECKBOX_SIZE}
            checked={selected}
            disabled={disabled}
            greyedNotSelected
            showWhiteBackground
            outline
            onPress={flip}
          />
        </View>
      )}
    </View>
  );
});

/**
 * minHeight has to stay the same ITEM_MIN_HEIGHT that the gallery uses for its line heights, or
 * the list's positions would drift from what is drawn. The veil darkens unselected photos and
 * lightens selected ones.
 */
const styles = StyleSheet.create({
  photo: { minHeight: ITEM_MIN_HEIGHT, overflow: 'hidden', backgroundColor: Color.GREY_ANTIFLASH },
  veil: { backgroundColor: Color.BLACK, opacity: 0.2 },
  selectedVeil: { backgroundColor: Color.WHITE },
  checkbox: { position: 'absolute', left: CHECKBOX_PADDING, bottom: CHECKBOX_PADDING },
});
