/*
 * Draws one contact value with its icon, and lets a press anywhere on the row call `onPress`. A
 * missing or empty value disables the row, greys it and leaves out the copy button. In the middle
 * stands a placeholder while loading, otherwise the value or a text that there is none.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { FontSize, Icon, type IconName, PixelSize, Pressable, Skeleton, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

type UserInfoRowProps = {
  value?: string;
  iconName: IconName;
  onPress: () => void;
  renderCopyButton: () => ReactNode;
  /**
   * Goes before the value: with both, the placeholder hides the text, while the row can still be
   * pressed.
   */
  isLoading: boolean;
};

/** One way to reach a person, copied by a tap. */
export function UserInfoRow({ value, iconName, onPress, renderCopyButton, isLoading }: UserInfoRowProps) {
  const { t } = useTranslation();
  const color = value ? 'BLACK' : 'FONT_LOW_EMPHASIS';
  return (
    <Pressable
      accessibilityLabel={value}
      disabled={!value}
      onPress={onPress}
      style={dimmedWhilePressed(styles.row, 0.6)}
    >
      <Icon name={iconName} size="MEDIUM" color={color} />
      <View style={styles.value}>
        {isLoading ? (
          <Skeleton isText height={FontSize.BODY} width="80%" />
        ) : (
          <Text color={color} numberOfLines={2}>
            {value || t('userContactInfo.emptyInformation')}
          </Text>
        )}
      </View>
      {value ? renderCopyButton() : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S12, minHeight: PixelSize.S48 },
  value: { flex: 1 },
});
