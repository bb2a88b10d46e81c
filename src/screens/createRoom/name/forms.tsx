/*
 * Offers three forms for the name, all drawn by `NameFormLayout`. They differ in the button's
 * text, the tip and, in one of them, an emoji picker above the field. The layout keeps the name in
 * the begun state and hands it to `onSubmit`; the emoji form adds its emoji on the way.
 */
import { type ReactNode, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AvatarEmojiPicker, type AvatarEmojiPickerHandle, RoomCardType } from 'shared/components/roomCard';
import { LONGEST_TEXTS } from 'shared/core/backend/raw/texts';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ActionFooter, Button, Spacing, ZInput } from 'shared/uiKit';
import { cutText } from 'shared/uiKit/textInput';
import { useBegunState } from '../begunRoom';
import { Tip } from './Tip';

export type NameFormProps = { onSubmit: (name: string, emoji?: string) => void; isLoading: boolean };

type NameFormLayoutProps = {
  /**
   * Knows nothing of an emoji: whoever draws something above the field adds its value in a
   * callback of their own.
   */
  onSubmit: (name: string) => void;
  isLoading: boolean;
  buttonText: string;
  withTip?: boolean;
  /** Above the field. */
  children?: ReactNode;
};

function NameFormLayout({ onSubmit, isLoading, buttonText, withTip = false, children }: NameFormLayoutProps) {
  const { t } = useTranslation();
  const [name, setName] = useBegunState('name', '');
  // The keyboard's done key comes here as well, past the button's `disabled`. A blank name is
  // therefore turned away once more in `create` of `useRoomCreation`.
  const submit = () => onSubmit(name);
  // With `handled`, a button inside the scroll view reacts to the first tap while the keyboard is
  // up; by default that tap would only close the keyboard. The name is cut before it is stored, so
  // the state does not rely on `maxLength` alone.
  return (
    <>
      <ScrollView style={styles.fill} contentContainerStyle={styles.form} keyboardShouldPersistTaps="handled">
        {children}
        <ZInput
          autoFocus
          disableAutocomplete
          label={t('createRoom.roomName.nameInput')}
          value={name}
          onChangeText={(text) => setName(cutText(text, LONGEST_TEXTS.shortText))}
          maxLength={LONGEST_TEXTS.shortText}
          returnKeyType="done"
          onSubmitEditing={submit}
        />
        {withTip && <Tip text={t('tips.setRoomName')} />}
      </ScrollView>
      <ActionFooter backgroundColor="WHITE">
        <Button
          text={buttonText}
          accessibilityLabel={t('createRoom.roomName.createButton')}
          disabled={name.trim() === '' || isLoading}
          loading={isLoading}
          onPress={submit}
        />
      </ActionFooter>
    </>
  );
}

export function NameWithTip(props: NameFormProps) {
  const { t } = useTranslation();
  return <NameFormLayout {...props} withTip buttonText={t('createRoom.roomName.createButton')} />;
}

/**
 * Calls `onSubmit` with the name alone, as `NameWithTip` does, so the room is made with `emoji`
 * undefined.
 */
export function NameOnly(props: NameFormProps) {
  const { t } = useTranslation();
  return <NameFormLayout {...props} buttonText={t('createRoom.roomName.validateButton')} />;
}

export function NameAndEmojiWithTip({ onSubmit, isLoading }: NameFormProps) {
  const { t } = useTranslation();
  const [emoji, setEmoji] = useBegunState('emoji', '💬');
  // The edit button and the picker are siblings, so the button opens the selector through this
  // handle. While nothing is mounted, the call does nothing.
  const picker = useRef<AvatarEmojiPickerHandle>(null);
  // Tracks each choice as it is made, not at submit. The emoji shown at the start is sent along
  // with the name without such an event.
  const changeEmoji = (chosen: string) => {
    trackEvent({ eventName: 'Change New Room Emoji', emoji: chosen });
    setEmoji(chosen);
  };
  return (
    <NameFormLayout
      withTip
      isLoading={isLoading}
      buttonText={t('createRoom.roomName.createButton')}
      onSubmit={(name) => onSubmit(name, emoji)}
    >
      <View style={styles.emoji}>
        <AvatarEmojiPicker
          ref={picker}
          emoji={emoji}
          setEmoji={changeEmoji}
          roomCardType={RoomCardType.DEFAULT}
          isPrivate={false}
          recentEmojiSpace="room_emoji"
        />
        <Button
          variant="QUATERNARY"
          text={t('createRoom.roomName.editEmoji')}
          onPress={() => picker.current?.openEmojiSelector()}
        />
      </View>
    </NameFormLayout>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  form: { gap: Spacing.S16, padding: Spacing.S16, paddingBottom: 40 },
  emoji: { alignItems: 'center', gap: Spacing.S8 },
});
