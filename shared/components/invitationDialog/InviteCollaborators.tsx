/*
 * Wraps the contact list for invitations in a panel that slides up, and leaves it to the parent
 * whether it is open.
 */
import { useTranslation } from 'react-i18next';
import type { InvitationTarget } from 'shared/components/invitations';
import { SlidePanel } from 'shared/uiKit';
import { InviteFromContacts } from './InviteFromContacts';

/**
 * What remains besides open and onClose is the target itself. The same onClose serves the panel
 * and the button below the contacts.
 */
type InviteCollaboratorsProps = InvitationTarget & { open: boolean; onClose: () => void };

/** The panel from which people are invited to the target. */
export function InviteCollaborators({ open, onClose, ...target }: InviteCollaboratorsProps) {
  const { t } = useTranslation();
  return (
    <SlidePanel
      name="InviteFromContacts"
      title={t('shareInviteCollaborators.titleFromContacts')}
      closeIcon="x-close"
      direction="up"
      open={open}
      onClose={onClose}
    >
      <InviteFromContacts invitationTargetParams={target} onClose={onClose} />
    </SlidePanel>
  );
}
