/*
 * Shows a card that opens an invitation, to a room if roomId is given and to the pool otherwise.
 * MissingSomeone picks one of two components, each of which handles its own dialog and draws the
 * same InvitationCard.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { InviteRoomMemberFlow, useInvitationDialog } from 'shared/components/invitationDialog';
import { DetailedActionCard, Spacing, Text } from 'shared/uiKit';

type InvitationCardProps = { onPress: () => void };

function InvitationCard({ onPress }: InvitationCardProps) {
  const { t } = useTranslation();
  return (
    <View style={styles.footer}>
      <Text weight="medium">{t('missingSomeone.title')}</Text>
      <DetailedActionCard
        icon="user-plus-01"
        iconColor="ACTION_CTA"
        title={t('missingSomeone.cardTitle')}
        titleColor="ACTION_CTA"
        subtitle={t('missingSomeone.cardSubtitle')}
        onPress={onPress}
      />
    </View>
  );
}

type InPool = { poolId: string; source: string };

/**
 * A component of its own, since useInvitationDialog is a hook and can't be called only when there
 * is no room. The panel it returns has to be rendered beside the card for the invitation to
 * appear.
 */
function MissingInPool({ poolId }: InPool) {
  const [panel, openPanel] = useInvitationDialog({ type: 'pool', poolId, source: 'room_creation' });
  return (
    <>
      <InvitationCard onPress={openPanel} />
      {panel}
    </>
  );
}

/**
 * Here the open state is kept by hand: the flow stays mounted beside the card and follows
 * isInviting until onClose sets it back.
 */
function MissingInRoom({ roomId, source }: { roomId: string; source: string }) {
  const [isInviting, setInviting] = useState(false);
  return (
    <>
      <InvitationCard onPress={() => setInviting(true)} />
      <InviteRoomMemberFlow open={isInviting} onClose={() => setInviting(false)} roomId={roomId} source={source} />
    </>
  );
}

/** Leads from a list of people to the invitation of somebody who isn't in it. */
export const MissingSomeone = ({ roomId, ...inPool }: InPool & { roomId?: string }) =>
  roomId ? <MissingInRoom roomId={roomId} source={inPool.source} /> : <MissingInPool {...inPool} />;

const styles = StyleSheet.create({ footer: { padding: Spacing.S16, gap: Spacing.S16 } });
