/*
 * Renders the buttons on the right of a record's header: one opens the record's context menu, the
 * other, there only while operations are pending, opens a sheet about them. Both panels come from
 * hooks as elements and are rendered beside the buttons.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import type { View } from 'react-native';
import { useSelector } from 'react-redux';
import { NotFullSynchronizedModularFolderSheet } from 'shared/components/modular/synchronisation';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { HeaderIconButton, HeaderSide } from 'shared/uiKit';
import { useModularFolderContextMenu } from '../contextMenu';

type ModularFolderDetailsMenuProps = { roomId: string; schemaId: string; folderId: string };

/** The right side of the header. A clock tells that the phone still has something to send. */
export function ModularFolderDetailsMenu({ roomId, schemaId, folderId }: ModularFolderDetailsMenuProps) {
  const { t } = useTranslation();
  const button = useRef<View>(null);
  // The hook is given only the room and the schema; which record the menu is for is said at the
  // press, through folderId.
  const { contextMenu, openContextMenu } = useModularFolderContextMenu(roomId, schemaId, 'information_panel');
  // Decides whether the clock is there and fills the sheet's texts: with 3 pending operations the
  // clock shows and t gets count 3, with 0 there is no clock.
  const count = useSelector(ModularFolderSelectors.selectModularFolderPendingOperations(folderId));
  const synchronisation = NotFullSynchronizedModularFolderSheet.use({
    modularFolderPendingOperations: count,
    titleSynchronized: t('offline.modularFolder.synchronized'),
    descriptionSynchronized: t('offline.modularFolder.synchronizedContent'),
    titleNotSynchronized: t('offline.modularFolder.notSynchronized', { count }),
    descriptionNotSynchronized: t('offline.modularFolder.pendingOperation', { count }),
  });
  // The sheet's element stands outside the condition on count, so it stays mounted when the last
  // operation is sent while it's open.
  return (
    <HeaderSide>
      {count > 0 && (
        <HeaderIconButton
          icon="clock"
          contentColor="FONT_LOW_EMPHASIS"
          accessibilityLabel={t('menu')}
          onPress={synchronisation.open}
        />
      )}
      <HeaderIconButton
        reference={button}
        icon="dots-vertical"
        accessibilityLabel={t('menu')}
        onPress={() => openContextMenu(folderId, button)}
      />
      {synchronisation.element}
      {contextMenu}
    </HeaderSide>
  );
}
