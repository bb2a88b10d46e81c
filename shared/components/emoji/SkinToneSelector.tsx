/*
 * Shows the selected tone as a button, with a strip of the other tones that grows out beside it.
 * Pressing the button opens or closes the strip, and picking a tone reports it and closes the
 * strip. The selected tone itself belongs to the caller, while only the open state is kept here.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { NonAccessibleText, PixelSize, Pressable } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { usePresence } from 'shared/uiKit/motion';
import { animationDurations } from 'shared/uiKit/theme/animationDurations';
import { charFromUtf16, getSkinTone, type SkinToneVariant, skinToneVariants } from './skinTones';

/**
 * Fixed, because the width of the strip is calculated from it. An element of another width would
 * be cut off or leave a space.
 */
const SKIN_TONE_ELEMENT_WIDTH = PixelSize.S32;
/** All tones but the selected one. */
const STRIP_WIDTH = (skinToneVariants.length - 1) * SKIN_TONE_ELEMENT_WIDTH;

const timing = { duration: animationDurations.COLLAPSIBLE };

type SkinToneElementProps = { skinTone: SkinToneVariant; onPress: () => void };

/**
 * Serves both as the button and as a choice in the strip. Only onPress tells them apart.
 */
function SkinToneElement({ skinTone, onPress }: SkinToneElementProps) {
  const { t } = useTranslation();
  return (
    <Pressable accessibilityLabel={t('changeSkinTone')} style={styles.element} onPress={onPress}>
      <NonAccessibleText size="H2">{charFromUtf16(getSkinTone(skinTone).displayCode)}</NonAccessibleText>
    </Pressable>
  );
}

type SkinToneSelectorProps = { selected: SkinToneVariant; onSelect: (skinTone: SkinToneVariant) => void };

/** Shows the skin tone in which emojis are offered, and unfolds the others beside it once it is pressed. */
export function SkinToneSelector({ selected, onSelect }: SkinToneSelectorProps) {
  const [isOpen, open, close] = useBooleanState();
  const { isDrawn, progress } = usePresence({ open: isOpen, timing });
  // At a progress of 0.5 half of the strip shows. The elements keep their width and the overflow
  // is hidden, so they are uncovered rather than squeezed.
  const unfold = useAnimatedStyle(() => ({ width: progress.get() * STRIP_WIDTH }));
  // The tone picked leaves the strip and the former one takes a place in it, so the number of
  // elements, and with it STRIP_WIDTH, stays right.
  const select = (skinTone: SkinToneVariant) => {
    onSelect(skinTone);
    close();
  };
  return (
    <View style={styles.row}>
      <SkinToneElement skinTone={selected} onPress={isOpen ? close : open} />
      {isDrawn && (
        <Animated.View style={[styles.strip, unfold]}>
          {skinToneVariants
            .filter((skinTone) => skinTone !== selected)
            .map((skinTone) => (
              <SkinToneElement key={skinTone} skinTone={skinTone} onPress={() => select(skinTone)} />
            ))}
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  strip: { flexDirection: 'row', overflow: 'hidden' },
  element: {
    width: SKIN_TONE_ELEMENT_WIDTH,
    height: PixelSize.S40,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
