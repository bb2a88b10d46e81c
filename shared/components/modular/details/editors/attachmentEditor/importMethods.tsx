/*
 * Offers the ways of adding files to a column: a button that opens a sheet with one entry for each
 * way. The caller passes its handlers as one object, which decides both whether the button shows
 * and which entries the sheet has. Images and documents differ only in their sheet content, and
 * both draw it through the same list.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ActionSheetContent, ActionSheetHost, ActionSheetItem, type ButtonProps, type IconName } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { AddButton } from '../AddButton';

/**
 * The labelKey is both the React key and part of the translation key, so it must be unique within
 * one sheet.
 */
type ImportMethod = { icon: IconName; labelKey: string; run?: () => void };

/**
 * A method without run leaves no gap, and the others keep their order.
 */
const ImportMethods = ({ methods }: { methods: readonly ImportMethod[] }) => {
  const { t } = useTranslation();
  return (
    <ActionSheetContent>
      {methods.map(
        ({ icon, labelKey, run }) =>
          run && <ActionSheetItem key={labelKey} icon={icon} label={t(`directoryActions.${labelKey}`)} onClick={run} />,
      )}
    </ActionSheetContent>
  );
};

/** Where files may come from. What isn't given isn't offered. */
export type ImageImport = {
  onOpenCamera?: () => void;
  handleImageFromConversation?: () => void;
  onPickImage?: () => void;
};
export type DocumentImport = {
  handleDocumentFromConversation?: () => void;
  handleImageFromConversation?: () => void;
  onPickDocument?: () => void;
};

export const ImportImageMethodSheetContent = (ways: ImageImport) => (
  <ImportMethods
    methods={[
      { icon: 'camera-02', labelKey: 'takePhoto', run: ways.onOpenCamera },
      { icon: 'image-03', labelKey: 'addFromPhotoGallery', run: ways.handleImageFromConversation },
      { icon: 'share-01', labelKey: 'addFromComputer', run: ways.onPickImage },
    ]}
  />
);

export const ImportDocumentMethodSheetContent = (ways: DocumentImport) => (
  <ImportMethods
    methods={[
      { icon: 'file-06', labelKey: 'addFromDocumentGallery', run: ways.handleDocumentFromConversation },
      { icon: 'image-03', labelKey: 'addFromPhotoGallery', run: ways.handleImageFromConversation },
      { icon: 'share-01', labelKey: 'addFromComputer', run: ways.onPickDocument },
    ]}
  />
);

type AddFilesProps<Ways> = Pick<ButtonProps, 'id' | 'icon' | 'disabled'> & {
  /**
   * Spread into SheetContent as props, and searched for truthy values to decide on the button. It
   * should hold nothing but handlers, since any other truthy value would bring up a button with
   * nothing behind it.
   */
  ways: Ways;
  SheetContent: (ways: Ways) => ReactNode;
};

/** Asks where new files shall come from, if they can come from anywhere. */
export function AddFiles<Ways extends object>({ ways, SheetContent, ...button }: AddFilesProps<Ways>) {
  const [isOpen, open, close] = useBooleanState();
  // Must stay below the hook: ways can come and go between renders, and React needs the same hooks
  // each time.
  if (!Object.values(ways).some(Boolean)) return null;
  return (
    <>
      <AddButton {...button} onPress={open} />
      <ActionSheetHost open={isOpen} onClose={close}>
        <SheetContent {...ways} />
      </ActionSheetHost>
    </>
  );
}
