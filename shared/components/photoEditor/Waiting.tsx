import { StyleSheet, View } from 'react-native';
import { type Color, Preloader } from 'shared/uiKit';

/** Covers everything, also from fingers: what lies below isn't meant to be pressed now. */
export const Waiting = ({ backgroundColor }: { backgroundColor?: keyof typeof Color }) => (
  <View style={StyleSheet.absoluteFill}>
    <Preloader absoluteFill color="WHITE" backgroundColor={backgroundColor} />
  </View>
);
