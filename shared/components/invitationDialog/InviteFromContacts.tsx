import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import {
  type Contact,
  type InvitationTarget,
  useContactList,
  useInviteContact,
  useInviteLinkMessageConfigGenerator,
  useShareInviteLink,
} from 'shared/components/invitations';
import { appsFlyer } from 'shared/core/modules/attribution';
import { PermissionRequestStrategyActions } from 'shared/core/modules/permissionRequestStrategy';
import { ActionFooter, ColorStyle, Spacing } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

type InviteFromContactsProps = { invitationTargetParams: InvitationTarget; onClose: () => void };

/** The phone's contacts, each to be invited by a text message, and a link for everybody else. */
export function InviteFromContacts({ invitationTargetParams: target, onClose }: InviteFromContactsProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const dispatch = useDispatch();
  // Who has invited somebody will want to know of the answer: the app may then ask for notifications.
  const countInvitation = () => dispatch(PermissionRequestStrategyActions.didInvite());

  const { isLoadingLink, shareInviteLink } = useShareInviteLink(useInviteLinkMessageConfigGenerator(target), target);
  const inviteContact = useInviteContact(target);
  const { contactList, hasContactsPermission } = useContactList({
    invitationTargetParams: target,
    actions: [
      {
        text: t('inviteViaLink'),
        icon: 'link-01',
        loading: isLoadingLink,
        onPress: () => {
          countInvitation();
          // It has been logged, and the button can be pressed again.
          shareInviteLink().catch(() => undefined);
        },
      },
    ],
    onInviteContact: (contact: Contact) => {
      countInvitation();
      appsFlyer.logEvent('send_invitation', { type: 'sms' }).catch(console.error);
      return inviteContact(contact);
    },
  });
  return (
    <View style={[styles.panel, { paddingBottom: bottom }]}>
      <View style={styles.list}>{contactList}</View>
      {hasContactsPermission && <ActionFooter actions={[{ text: t('ok'), onPress: onClose }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  list: { flex: 1, paddingTop: Spacing.S8 },
});
