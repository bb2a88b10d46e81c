/*
 * Draws a small pressable row with a label and a refresh icon, and leaves the sending itself to
 * the caller's handler.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { Icon, Pressable, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/** Says that a message didn't get through, and tries again. */
export function RetryButton({ handleRetry }: { handleRetry: () => void }) {
  const { t } = useTranslation();
  // The label is just 10 in size, so hitSlop widens the area that takes the press by 12 on each
  // side.
  return (
    <Pressable
      accessibilityLabel={t('retrySending')}
      hitSlop={12}
      onPress={handleRetry}
      style={dimmedWhilePressed(styles.row, 0.6)}
    >
      <Text size={10} weight="bold" color="ACTION_DESCTRUCTIVE">
        {t('retrySending')}
      </Text>
      <Icon name="refresh-ccw-01" size="SMALL" color="ACTION_DESCTRUCTIVE" />
    </Pressable>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 2 } });
