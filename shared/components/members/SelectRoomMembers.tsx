import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet } from 'react-native';
import { KeyboardAwareFrame } from 'shared/components/keyboardAwareScrollView';
import { GuardHooks } from 'shared/core/modules/actor';
import { Button, Spacing } from 'shared/uiKit';
import { dismissNativeKeyboard, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { MemberList, type MemberListProps } from './MemberList';
import { MissingSomeone } from './MissingSomeone';

type SelectRoomMembersProps = Pick<
  MemberListProps,
  'currentUserId' | 'users' | 'selectedUsers' | 'setSelectedUsers' | 'allowEdition' | 'freezeCurrentUser'
> & {
  poolId: string;
  /** None for a room that is still to be made. */
  roomId?: string;
  onSubmit: () => void;
  /** Where invitations were begun. */
  source: string;
  hideAvatarList?: boolean;
  buttonLabel?: string;
};

/** Lets people be chosen for a room, and others be invited to it. The selection is the caller's. */
export function SelectRoomMembers(props: SelectRoomMembersProps) {
  const { poolId, roomId, onSubmit, source, hideAvatarList = false, buttonLabel, ...list } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const mayInvite = GuardHooks.use('Room.inviteMembers');
  const label = buttonLabel || t('confirm');
  const submit = () => {
    // Whoever has found somebody by the search may press the button right away.
    dismissNativeKeyboard();
    onSubmit();
  };
  return (
    <Pressable accessible={false} focusable={false} style={styles.fill} onPress={dismissNativeKeyboard}>
      <KeyboardAwareFrame style={{ paddingBottom: bottom }}>
        <MemberList
          {...list}
          allowSearch
          showAvatarList={!hideAvatarList}
          footer={mayInvite && <MissingSomeone poolId={poolId} roomId={roomId} source={source} />}
        />
        <Button text={label} accessibilityLabel={label} style={styles.button} onPress={submit} />
      </KeyboardAwareFrame>
    </Pressable>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, button: { margin: Spacing.S16 } });
