/*
 * Puts a menu button in the header and hangs two layers on it: an action sheet with the folder's
 * options, and the sheet that renames it. useDirectoryMenuActions decides which options there are,
 * and calls back here to open the rename sheet or to close the menu before a deletion is
 * confirmed.
 */
import { useTranslation } from 'react-i18next';
import type { Directory } from 'shared/core/domain/directory';
import { ActionSheetContent, ActionSheetHost, ActionSheetItem, HeaderIconButton } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { RenameDirectorySheet } from '../names/RenameDirectorySheet';
import { useDirectoryMenuActions } from './useDirectoryMenuActions';

/** The menu of the folder on screen. */
export function EditDirectoryMenu({ directory, disabled }: { directory: Directory; disabled: boolean }) {
  const { t } = useTranslation();
  // The two layers open and close apart from each other. The rename sheet is drawn beside the
  // menu's host, so closing the menu doesn't unmount it.
  const [isOpen, open, close] = useBooleanState();
  const [isRenaming, rename, closeRenaming] = useBooleanState();
  const { options } = useDirectoryMenuActions({
    directory,
    onOpenRenameDirectoryDialog: rename,
    onPromptDelete: close,
  });
  return (
    <>
      <HeaderIconButton icon="dots-vertical" accessibilityLabel={t('menu')} disabled={disabled} onPress={open} />
      <ActionSheetHost open={isOpen} onClose={close}>
        <ActionSheetContent>
          {options.map((option) => (
            <ActionSheetItem key={option.label} {...option} />
          ))}
        </ActionSheetContent>
      </ActionSheetHost>
      <RenameDirectorySheet open={isRenaming} onClose={closeRenaming} directory={directory} />
    </>
  );
}
