import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { AddDirectoryFlow, DirectoryList } from 'shared/components/directory';
import { KeyboardAwareScrollView } from 'shared/components/keyboardAwareScrollView';
import { useLoader } from 'shared/components/loader';
import { ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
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
} from 'shared/uiKit';
import { useBooleanState, useSafeAreaInsets } from 'shared/uiKit/hooks';

type ChooseDirectoryPanelProps = {
  open: boolean;
  roomId: string;
  /** The folder on show. */
  directoryId: string;
  /** Shows another one. */
  handleDirectoryPress: (directoryId: string) => void;
  onClose: () => void;
};

/** Files what is chosen into a folder, or into one further down. */
export function ChooseDirectoryPanel(props: ChooseDirectoryPanelProps) {
  const { open, roomId, directoryId, handleDirectoryPress, onClose } = props;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { bottom } = useSafeAreaInsets();
  const directory = useSelector(DirectorySelectors.selectDirectory(directoryId));
  const children = useSelector(DirectorySelectors.selectChildDirectories(roomId, directoryId));
  const source = useSelector(selectors.selectMessageSelectionSource(roomId));
  const adding = useLoader({ prefix: 'addDirectoryFromAttachFlow' });
  const filing = useLoader({ prefix: `attachInDirectoryFrom-${source}` });
  const [areOptionsOpen, openOptions, closeOptions] = useBooleanState();
  const [isNaming, name, stopNaming] = useBooleanState();

  function goBack(): void {
    if (directory && directory.parentId !== ROOT_DIRECTORY_ID) handleDirectoryPress(directory.parentId);
    else onClose();
  }
  const attachHere = useEnsureOnline(
    () => dispatch(actions.attachInDirectoryFromSelection({ roomId, directoryId, loaderId: filing.loaderId })),
    [],
  );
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
      <KeyboardAwareScrollView contentContainerStyle={styles.content}>
        <DirectoryList
          roomId={roomId}
          directoryId={directoryId}
          directories={children}
          files={directory?.files}
          onPressDirectory={handleDirectoryPress}
          newDirectoryElement={
            <AddDirectoryFlow
              open={isNaming}
              onClose={stopNaming}
              roomId={roomId}
              parentId={directoryId}
              loaderId={adding.loaderId}
              loading={adding.loading}
            />
          }
        />
      </KeyboardAwareScrollView>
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
        options={[{ label: t('directoryActions.new'), icon: 'plus', onPress: name }]}
      />
    </SlidePanel>
  );
}

const styles = StyleSheet.create({ content: { padding: Spacing.S16 } });
