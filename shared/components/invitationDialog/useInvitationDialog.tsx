import { useCallback, useState } from 'react';
import type { InvitationTarget } from 'shared/components/invitations';
import { InviteCollaborators } from './InviteCollaborators';

type InvitationDialogOptions = InvitationTarget & { onClose?: () => void };

/** Gives the panel that invites people to the target, and the function that opens it. Nothing to invite to: no panel. */
export function useInvitationDialog(options: InvitationDialogOptions | undefined) {
  const [isOpen, setOpen] = useState(false);
  const open = useCallback(() => setOpen(true), []);
  if (!options) return [undefined, open] as const;
  const { onClose, ...target } = options;
  const close = () => {
    onClose?.();
    setOpen(false);
  };
  const panel = <InviteCollaborators {...target} open={isOpen} onClose={close} />;
  return [panel, open] as const;
}
