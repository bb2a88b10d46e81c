/*
 * Draws a labelled pill that stands on a thin line across the list. It holds no state: the parent
 * decides whether it shows and above which message, and may adjust the outer view by `style`.
 */
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Color, Icon, Radius, Spacing, Text } from 'shared/uiKit';

/** Marks where the messages begin that the user hadn't read yet. */
export function NotReadLine({ style }: { style?: StyleProp<ViewStyle> }) {
  const { t } = useTranslation();
  return (
    <View style={[styles.line, style]}>
      <View style={styles.pill}>
        <Icon name="message-notification-circle" size="SMALL" />
        <Text size="SMALL">{t('messagesNotRead')}</Text>
      </View>
    </View>
  );
}

/**
 * Only the upper corners of the pill are rounded and it shares the colour of the border beneath,
 * so the two look like one piece.
 */
const styles = StyleSheet.create({
  line: {
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: Color.YELLOW_ZELFOR,
    marginVertical: Spacing.S8,
  },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    paddingHorizontal: Spacing.S8,
    paddingVertical: Spacing.S4,
    borderTopLeftRadius: Radius.SMALL,
    borderTopRightRadius: Radius.SMALL,
    backgroundColor: Color.YELLOW_ZELFOR,
  },
});
