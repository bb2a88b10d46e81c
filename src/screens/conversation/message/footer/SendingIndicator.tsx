/*
 * Draws a small clock under the given id, which tests can look up.
 */
import { View } from 'react-native';
import { Icon } from 'shared/uiKit';

export const SendingIndicator = ({ nativeId }: { nativeId: string }) => (
  <View nativeID={nativeId} testID={nativeId} style={{ marginTop: 2 }}>
    <Icon name="clock" size="SMALL" color="FONT_LOW_EMPHASIS" />
  </View>
);
