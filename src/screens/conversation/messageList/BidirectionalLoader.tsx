import { device } from 'platform/device';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Preloader, Spacing } from 'shared/uiKit';

/** Far above the messages that show, it would make a browser draw all the time. The height is that of what turns. */
const restsOutOfSight = device.isBrowser
  ? ({ contentVisibility: 'auto', containIntrinsicSize: 'auto 36px' } as object as ViewStyle)
  : undefined;

/** At an end of the list beyond which there may be more. */
export const BidirectionalLoader = ({ nativeID }: { nativeID: string }) => (
  <View style={[styles.loader, restsOutOfSight]} nativeID={nativeID} testID={nativeID}>
    <Preloader color="ACTION_CTA" />
  </View>
);

const styles = StyleSheet.create({ loader: { padding: Spacing.S16 } });
