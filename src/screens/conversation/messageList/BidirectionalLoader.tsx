import { StyleSheet, View } from 'react-native';
import { Preloader, Spacing } from 'shared/uiKit';

/** At an end of the list beyond which there may be more. */
export const BidirectionalLoader = ({ nativeID }: { nativeID: string }) => (
  <View style={styles.loader} nativeID={nativeID} testID={nativeID}>
    <Preloader color="ACTION_CTA" />
  </View>
);

const styles = StyleSheet.create({ loader: { padding: Spacing.S16 } });
