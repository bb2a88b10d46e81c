/*
 * Puts a header, titles and an option group into a bottom sheet whose visibility the owner
 * controls through `open`. The same onClose goes to the sheet and to the group, so dismissing the
 * sheet and choosing an option both end there.
 */
import type { ReactNode } from 'react';
import { useEffect } from 'react';
import { dismissNativeKeyboard } from '../hooks';
import { ActionSheetLayoutContent } from './ActionSheetLayoutContent';
import { ActionSheetOptionGroup, type ActionSheetOptionRecord } from './ActionSheetOptionGroup';
import { FreeActionSheet } from './FreeActionSheet';

type LegacyActionSheetProps = {
  open: boolean;
  onClose: () => void;
  portalHostname?: string;
  header?: ReactNode;
  title?: string;
  subtitle?: string;
  options: readonly ActionSheetOptionRecord[];
  moreOptions?: readonly ActionSheetOptionRecord[];
};

/** A titled list of options. An option acts and then closes the sheet. */
export function LegacyActionSheet(props: LegacyActionSheetProps) {
  const { open, onClose, portalHostname, header, title, subtitle, options, moreOptions } = props;
  // Runs when `open` changes and on mounting, so a sheet that is open from the start dismisses the
  // keyboard too. Closing does nothing here.
  useEffect(() => {
    if (open) dismissNativeKeyboard();
  }, [open]);
  return (
    <FreeActionSheet open={open} onClose={onClose} portalHostname={portalHostname}>
      <ActionSheetLayoutContent header={header} title={title} subtitle={subtitle}>
        <ActionSheetOptionGroup options={options} moreOptions={moreOptions} onClose={onClose} />
      </ActionSheetLayoutContent>
    </FreeActionSheet>
  );
}
