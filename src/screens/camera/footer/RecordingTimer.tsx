/*
 * Shows a dark pill with a red dot and a running time while the shared `isRecording` signal is
 * true, and draws nothing otherwise. Touches pass through it to whatever lies below.
 */
import { StyleSheet, View } from 'react-native';
import { alphaHex, Color, FontSize, Icon, Radius, Spacing, TextTimer } from 'shared/uiKit';
import { CameraSignalContext, useSafeContext, useSignalValue } from '../state';

/** How long the film is already. */
export function RecordingTimer() {
  const isRecording = useSignalValue(useSafeContext(CameraSignalContext).isRecording);
  // Returning null unmounts `TextTimer`, so the next film mounts a new one and nothing of the last
  // count is left in its state.
  if (!isRecording) return null;
  return (
    <View style={styles.pill} pointerEvents="none">
      <Icon name="dot" size="MINI" color="RED_TOMATO" />
      <TextTimer started style={styles.time} />
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: Spacing.S4,
    marginTop: Spacing.S8,
    paddingHorizontal: Spacing.S12,
    paddingVertical: Spacing.S4,
    borderRadius: Radius.MAXIMUM,
    backgroundColor: alphaHex(Color.BLACK, 0.5),
  },
  // Wide enough for minutes: the pill mustn't jump with every second.
  time: { width: 60, textAlign: 'center', fontSize: FontSize.TITLE, color: Color.WHITE },
});
