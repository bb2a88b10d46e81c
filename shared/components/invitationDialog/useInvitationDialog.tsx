import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { InvitationTarget } from 'shared/components/invitations';
import { SlidePanel } from 'shared/uiKit';
import { InviteFromContacts } from './InviteFromContacts';

type InvitationDialogOptions = InvitationTarget & { onClose?: () => void };

/** Gives the panel that invites people to the target, and the function that opens it. Nothing to invite to: no panel. */
export function useInvitationDialog(options: InvitationDialogOptions | undefined) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  const open = useCallback(() => setOpen(true), []);
  if (!options) return [undefined, open] as const;
  const { onClose, ...target } = options;
  const close = () => {
    onClose?.();
    setOpen(false);
  };
  const panel = (
    <SlidePanel
      name="InviteFromContacts"
      title={t('shareInviteCollaborators.titleFromContacts')}
      closeIcon="x-close"
      direction="up"
      open={isOpen}
      onClose={close}
    >
      <InviteFromContacts invitationTargetParams={target} onClose={close} />
    </SlidePanel>
  );
  return [panel, open] as const;
}
