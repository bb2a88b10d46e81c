/*
 * Frames the step that names a new room and picks the form for it. `RoomName` draws the page and
 * the stepper, while `RoomNameLayout` looks up the form by variant and feeds it `isLoading` and
 * `onSubmit` from `useRoomCreation`. A press beside the controls closes the keyboard.
 */
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, View } from 'react-native';
import { useTrackPage } from 'shared/core/modules/tracking';
import { KeyboardAvoidingView } from 'shared/uiKit';
import { dismissNativeKeyboard, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { StepLayout } from '../StepLayout';
import { CreateRoomPanelEnum } from '../steps';
import { NameAndEmojiWithTip, NameOnly, NameWithTip } from './forms';
import { useEnterRoomNameVariant } from './useEnterRoomNameVariant';
import { type RoomCreation, useRoomCreation } from './useRoomCreation';

/**
 * Needs a key for each `EnterRoomNameVariant`, or the lookup in `RoomNameLayout` no longer
 * compiles.
 */
const forms = {
  'name-with-tip': NameWithTip,
  'name-and-emoji-with-tip': NameAndEmojiWithTip,
  'name-only': NameOnly,
};

function RoomNameLayout(props: RoomCreation) {
  useTrackPage('NewRoom');
  const Form = forms[useEnterRoomNameVariant()];
  return <Form {...useRoomCreation(props)} />;
}

/** Asks for the name, with which the room is made. */
export function RoomName({ onClose, ...creation }: RoomCreation & { onClose: () => void }) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // Decides on the stepper by the same variant that picks the form: 'name-only' passes no `step`,
  // the other two pass `CREATE_ROOM`.
  const hasStepper = useEnterRoomNameVariant() !== 'name-only';
  return (
    // Around the whole page: nobody can measure where a part of it begins while the screen slides up.
    <KeyboardAvoidingView style={styles.fill}>
      <StepLayout
        title={t('createRoom.roomName.title')}
        onClose={onClose}
        step={hasStepper ? CreateRoomPanelEnum.CREATE_ROOM : undefined}
      >
        <Pressable accessible={false} focusable={false} style={styles.fill} onPress={dismissNativeKeyboard}>
          <RoomNameLayout {...creation} />
          <View style={{ height: bottom }} />
        </Pressable>
      </StepLayout>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
