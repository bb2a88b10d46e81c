/*
 * Explains the contacts permission and offers two ways on: the permission footer, and a link that
 * needs no access to the contacts. The link takes the same path as in the contact list, through
 * the message generator and the share hook, so people who refuse can still invite to the same
 * target.
 */
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PermissionRequesterContent, PermissionRequesterFooter } from 'shared/components/permissionRequester';
import { useTrackEventOnceConditionnally } from 'shared/core/modules/tracking';
import type { PermissionStatus } from 'shared/core/runtime/permissions';
import { Button, Spacing } from 'shared/uiKit';
import { useInviteLinkMessageConfigGenerator, useShareInviteLink } from './inviteLink';
import type { InvitationTarget } from './target';

type ContactsPermissionRequesterProps = {
  invitationTargetParams: InvitationTarget;
  /**
   * Used for tracking alone; the content looks the same for each status.
   */
  contactPermissionStatus: PermissionStatus;
};

/** In place of the contacts: why the app would like to see them, and the way to invite without. */
export function ContactsPermissionRequester(props: ContactsPermissionRequesterProps) {
  const { invitationTargetParams: target, contactPermissionStatus: status } = props;
  const { t } = useTranslation();
  // The target goes into both hooks: the first makes the generator for the message, and the second
  // takes that generator together with the target.
  const { isLoadingLink, shareInviteLink } = useShareInviteLink(useInviteLinkMessageConfigGenerator(target), target);
  // The condition is false for 'unavailable', so the event is meant for statuses other than that
  // one.
  useTrackEventOnceConditionnally(
    {
      eventName: 'Permission Explainer Displayed',
      type: 'read_contacts',
      current_status: status,
      from: 'contact-list',
    },
    status !== 'unavailable',
  );
  return (
    <ScrollView style={styles.scrolling} contentContainerStyle={styles.column} bounces={false}>
      <PermissionRequesterContent type="read_contacts" />
      <View style={styles.footer}>
        <PermissionRequesterFooter type="read_contacts" />
        <Button
          variant="SECONDARY"
          icon="link-01"
          text={t('inviteCollaboratorsAtPoolCreation.send_invite_link')}
          loading={isLoadingLink}
          // It has been logged, and the button can be pressed again.
          onPress={() => shareInviteLink().catch(() => undefined)}
        />
      </View>
    </ScrollView>
  );
}

/**
 * The column grows to at least the height of the screen, and can still become longer and scroll
 * when the text is large.
 */
const styles = StyleSheet.create({
  scrolling: { flex: 1 },
  column: { flexGrow: 1, padding: Spacing.S16, gap: Spacing.S8 },
  footer: { gap: Spacing.S8 },
});
