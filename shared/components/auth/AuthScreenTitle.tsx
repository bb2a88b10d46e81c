import { StyleSheet, View } from 'react-native';
import { Text } from 'shared/uiKit';
import { authScreensTokens } from './authScreensTokens';

type AuthScreenTitleProps = { children: string; subtitle?: string };

export const AuthScreenTitle = ({ children, subtitle }: AuthScreenTitleProps) => (
  <View style={styles.titles}>
    <Text size="H1" weight="bold" numberOfLines={3} accessibilityRole="header">
      {children}
    </Text>
    {subtitle && <Text color="FONT_LOW_EMPHASIS">{subtitle}</Text>}
  </View>
);

const styles = StyleSheet.create({
  titles: {
    gap: authScreensTokens.marginBelowTitleAndSubtitle,
    marginBottom: authScreensTokens.marginBelowTitlesContainer,
  },
});
