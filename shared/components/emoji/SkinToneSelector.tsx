import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { NonAccessibleText, PixelSize, Pressable } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { charFromUtf16, getSkinTone, type SkinToneVariant, skinToneVariants } from './emojis';

type SkinToneElementProps = { skinTone: SkinToneVariant; onPress: () => void };

function SkinToneElement({ skinTone, onPress }: SkinToneElementProps) {
  const { t } = useTranslation();
  return (
    <Pressable accessibilityLabel={t('changeSkinTone')} style={styles.element} onPress={onPress}>
      <NonAccessibleText size="H2">{charFromUtf16(getSkinTone(skinTone).displayCode)}</NonAccessibleText>
    </Pressable>
  );
}

type SkinToneSelectorProps = { selected: SkinToneVariant; onSelect: (skinTone: SkinToneVariant) => void };

/** Shows the skin tone in which emojis are offered, and the others beside it once it is pressed. */
export function SkinToneSelector({ selected, onSelect }: SkinToneSelectorProps) {
  const [isOpen, open, close] = useBooleanState();
  const select = (skinTone: SkinToneVariant) => {
    onSelect(skinTone);
    close();
  };
  return (
    <View style={styles.row}>
      <SkinToneElement skinTone={selected} onPress={isOpen ? close : open} />
      {isOpen &&
        skinToneVariants
          .filter((skinTone) => skinTone !== selected)
          .map((skinTone) => <SkinToneElement key={skinTone} skinTone={skinTone} onPress={() => select(skinTone)} />)}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  element: { width: PixelSize.S32, height: PixelSize.S40, alignItems: 'center', justifyContent: 'center' },
});
