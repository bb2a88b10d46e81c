import { StyleSheet, View } from 'react-native';
import { Color } from 'shared/uiKit';

export default function MediaSender() {
  return <View style={styles.screen} />;
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Color.BLACK } });
