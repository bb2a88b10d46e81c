import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { LegacyActionSheet } from 'shared/uiKit';
import { useInvitationDialog } from './useInvitationDialog';

type InviteRoomMemberFlowProps = {
  open: boolean;
  /** Called whenever the question or a panel closes, so twice when the question has led to a panel. */
  onClose: () => void;
  roomId: string;
  source: string;
  /** Without one, the user is asked. */
  inviteType?: 'internal' | 'external';
};

/** Invites people into a room, as colleagues or as guests. It has to stay mounted: its panels outlive the question. */
export function InviteRoomMemberFlow({ open, onClose, roomId, source, inviteType }: InviteRoomMemberFlowProps) {
  const { t } = useTranslation();
  const senderUserId = useSelector(selectCurrentUserId);
  const [internalPanel, inviteInternal] = useInvitationDialog({ type: 'room', roomId, source, onClose });
  const [externalPanel, inviteExternal] = useInvitationDialog(
    senderUserId ? { type: 'room-external', roomId, source, senderUserId, onClose } : undefined,
  );
  useEffect(() => {
    if (!open || !inviteType) return;
    if (inviteType === 'internal') inviteInternal();
    else inviteExternal();
  }, [open, inviteType, inviteInternal, inviteExternal]);
  return (
    <>
      <LegacyActionSheet
        open={open && !inviteType}
        onClose={onClose}
        title={t('invite')}
        options={[
          { label: t('missingSomeone.importZelforMember'), icon: 'user-01', onPress: inviteInternal },
          { label: t('missingSomeone.importExternal'), icon: 'user-left-01', onPress: inviteExternal },
        ]}
      />
      {internalPanel}
      {externalPanel}
    </>
  );
}
