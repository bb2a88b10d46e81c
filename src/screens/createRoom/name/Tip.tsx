/*
 * Shows a hint in a box of its own, under a pill with the translated label; the caller passes a
 * text already translated.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Pill } from 'shared/components/pills';
import { ColorStyle, Radius, Spacing, Text } from 'shared/uiKit';

export function Tip({ text }: { text: string }) {
  const { t } = useTranslation();
  return (
    <View style={styles.box}>
      <Pill icon="lightbulb-02" content={t('tips.label')} color="WHITE" />
      <Text size="MEDIUM">{text}</Text>
    </View>
  );
}

/**
 * Without `flex-start` the pill would stretch over the whole width of the box.
 */
const styles = StyleSheet.create({
  box: {
    alignItems: 'flex-start',
    gap: Spacing.S8,
    padding: Spacing.S16,
    borderRadius: Radius.SMALL,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
});
