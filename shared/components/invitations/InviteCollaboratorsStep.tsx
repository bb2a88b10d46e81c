/*
 * Lets the user invite colleagues from the phone's contacts to the pool that is current in the
 * store. The outer component waits for a pool id. The inner one makes a single target of it, which
 * serves both the sending of invitations and the contact list.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { HideWhenKeyboard, Spacing, Text } from 'shared/uiKit';
import type { InvitationTarget } from './target';
import { useContactList } from './useContactList';
import { useInviteContact } from './useInviteContact';

function InviteCollaborators({ poolId }: { poolId: string }) {
  const { t } = useTranslation();
  // The object stays the same until poolId changes. useInviteContact has the target among the
  // dependencies of its callback, so a new object on each render would mean a new callback each
  // time.
  const target = useMemo<InvitationTarget>(() => ({ type: 'pool', poolId, source: 'onboarding_flow' }), [poolId]);
  const { contactList } = useContactList({ onInviteContact: useInviteContact(target), invitationTargetParams: target });
  return (
    <View style={styles.step}>
      <HideWhenKeyboard>
        <Text color="FONT_LOW_EMPHASIS" style={styles.subtitle}>
          {t('inviteCollaboratorsAtPoolCreation.subtitle')}
        </Text>
      </HideWhenKeyboard>
      <View style={styles.wide}>{contactList}</View>
    </View>
  );
}

/** Ends the creation of a workspace: who else works there? */
export function InviteCollaboratorsStep() {
  const poolId = useSelector(selectCurrentPoolId);
  // The inner component's hooks need a real id and hooks can't be skipped halfway, hence two
  // components.
  return poolId ? <InviteCollaborators poolId={poolId} /> : null;
}

const styles = StyleSheet.create({
  step: { flex: 1 },
  subtitle: { marginBottom: Spacing.S8 },
  // The rows go to the edges of the screen.
  wide: { flex: 1, marginHorizontal: -Spacing.S16 },
});
