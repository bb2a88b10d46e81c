/*
 * Shows one folder, with its subfolders above its files, and files the chosen messages into it on
 * request. Which folder is on show belongs to the caller: going down or up asks it for another id,
 * and this panel then renders that one. Filing is a dispatched action that carries a loader id,
 * and the footer button follows that loader. A new subfolder can be added from the options menu.
 */
import { useTranslation } from 'react-i18next';
import { FlatList, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { AddDirectoryFlow, DetailGroupSeparator, DirectoryList, useAddingDirectory } from 'shared/components/directory';
import { FileCard } from 'shared/components/gallery/fileCard';
import { useLoader } from 'shared/components/loader';
import { ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { actions, selectors } from 'shared/core/modules/message';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import {
  ActionFooter,
  HeaderIconButton,
  HeaderSide,
  HideWhenKeyboard,
  LegacyActionSheet,
  SlidePanel,
  Spacing,
  Text,
} from 'shared/uiKit';
import { useBooleanState, useSafeAreaInsets } from 'shared/uiKit/hooks';

const keyOf = ({ id }: MiniMedia) => id;

type ChooseDirectoryPanelProps = {
  open: boolean;
  roomId: string;
  /** The folder on show. */
  directoryId: string;
  /** Shows another one. */
  handleDirectoryPress: (directoryId: string) => void;
  onClose: () => void;
};

/** Files what is chosen into a folder, or into one further down. It shows what is there already, which may be much. */
export function ChooseDirectoryPanel(props: ChooseDirectoryPanelProps) {
  const { open, roomId, directoryId, handleDirectoryPress, onClose } = props;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { bottom } = useSafeAreaInsets();
  // It is undefined once the folder has been deleted, so title, files and footer must all cope
  // without it.
  const directory = useSelector(DirectorySelectors.selectDirectory(directoryId));
  const children = useSelector(DirectorySelectors.selectChildDirectories(roomId, directoryId));
  const source = useSelector(selectors.selectMessageSelectionSource(roomId));
  // Adding and filing have loaders of their own, so making a subfolder doesn't put the footer
  // button into its loading state.
  const adding = useLoader({ prefix: 'addDirectoryFromAttachFlow' });
  // The source becomes part of the prefix, for example attachInDirectoryFrom-photoGallery.
  const filing = useLoader({ prefix: `attachInDirectoryFrom-${source}` });
  const [areOptionsOpen, openOptions, closeOptions] = useBooleanState();
  const [isAdding, add, stopAdding] = useAddingDirectory(directoryId);

  // Goes up one level. From a folder whose parent is photos it shows photos. From a folder at the
  // root it closes the panel, since the root itself is not shown here. A deleted folder has no
  // known parent, so that closes too.
  function goBack(): void {
    if (directory && directory.parentId !== ROOT_DIRECTORY_ID) handleDirectoryPress(directory.parentId);
    else onClose();
  }
  // This only dispatches. It doesn't close the panel, because whether it is open is for the caller
  // to say.
  const attachHere = useEnsureOnline(
    () => dispatch(actions.attachInDirectoryFromSelection({ roomId, directoryId, loaderId: filing.loaderId })),
    [],
  );
  // Closing the panel means one step back, while Cancel calls onClose and leaves from any depth.
  // The subfolders are the header of the file list, so that both scroll as one and the files,
  // which may be many, are still rendered in portions. A missing folder also disables filing, as
  // there is nothing left to file into.
  return (
    <SlidePanel
      name="ChooseDirectory"
      open={open}
      onClose={goBack}
      title={directory?.name ?? ''}
      headerRight={
        <HeaderSide>
          <HeaderIconButton icon="dots-vertical" accessibilityLabel={t('options')} onPress={openOptions} />
        </HeaderSide>
      }
    >
      <FlatList
        data={directory?.files}
        keyExtractor={keyOf}
        ListHeaderComponent={
          <DirectoryList
            roomId={roomId}
            directoryId={directoryId}
            directories={children}
            style={children.length > 0 && styles.directories}
            onPressDirectory={handleDirectoryPress}
            newDirectoryElement={
              <AddDirectoryFlow
                open={isAdding}
                onClose={stopAdding}
                roomId={roomId}
                parentId={directoryId}
                loaderId={adding.loaderId}
                loading={adding.loading}
              />
            }
          />
        }
        // Somebody may delete it meanwhile.
        ListEmptyComponent={directory ? null : <Text style={styles.gone}>{t('directory.noLongerExists')}</Text>}
        ItemSeparatorComponent={DetailGroupSeparator}
        renderItem={({ item }) => (
          <FileCard
            media={item}
            directoryId={directoryId}
            hideDirectories
            selectionSource="directoryList"
            trackingSource="directory"
            forceSelection={false}
          />
        )}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      />
      <HideWhenKeyboard>
        <View style={{ paddingBottom: bottom }}>
          <ActionFooter
            actions={[
              { text: t('attachHere'), loading: filing.loading, disabled: !directory, onPress: attachHere },
              { text: t('cancel'), onPress: onClose },
            ]}
          />
        </View>
      </HideWhenKeyboard>
      <LegacyActionSheet
        open={areOptionsOpen}
        onClose={closeOptions}
        options={[{ label: t('directoryActions.new'), icon: 'plus', onPress: add }]}
      />
    </SlidePanel>
  );
}

const styles = StyleSheet.create({
  content: { padding: Spacing.S16 },
  directories: { paddingBottom: Spacing.S8 },
  gone: { textAlign: 'center' },
});
