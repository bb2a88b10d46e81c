/*
 * Puts the preface of the room at the top of the conversation, handing it the onboarding button to
 * show below the greeting.
 */
import { StyleSheet, View } from 'react-native';
import { Spacing } from 'shared/uiKit';
import { RoomPreface } from './RoomPreface';
import { StartOnboardingButton } from './StartOnboardingButton';

/** Stands above the very first message of a room. */
export const MessageListTop = ({ roomId }: { roomId: string }) => (
  <View style={styles.top}>
    <RoomPreface roomId={roomId}>
      <StartOnboardingButton />
    </RoomPreface>
  </View>
);

const styles = StyleSheet.create({ top: { paddingTop: Spacing.S16 } });
