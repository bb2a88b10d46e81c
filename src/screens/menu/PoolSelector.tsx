/*
 * Puts the list of workspaces in a slide panel and adds a way to a new workspace for people who
 * are external in all of theirs. A choice goes up to the owner through onChangePoolLocation, and
 * then the panel closes. The create button leads on in steps: the panel closes, the sheet opens,
 * and its create card opens the creation panel.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { CreatePoolButton, CreatePoolFlowSlidePanel } from 'shared/components/workspace';
import type { PoolLocation } from 'shared/core/modules/pool';
import { SlidePanel, Spacing } from 'shared/uiKit';
import { useBooleanState, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { useCreateOrJoinPoolSheet } from './CreateOrJoinPoolSheet';
import { PoolsMenu } from './PoolsMenu';
import { useIsCurrentUserExternalInAllPools } from './userPools';

type PoolSelectorProps = {
  open: boolean;
  onClose: () => void;
  currentPoolLocation: PoolLocation;
  onChangePoolLocation: (location: PoolLocation, poolName: string) => void;
};

/** Lets people choose the workspace to work in. The switch itself is the owner's. */
export const PoolSelectorImplementation = memo(function PoolSelector(props: PoolSelectorProps) {
  const { open, onClose, currentPoolLocation, onChangePoolLocation } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // The owner hears of the choice before the panel closes, and gets the name along with it for the
  // message it shows.
  const changeAndClose = (location: PoolLocation, poolName: string) => {
    onChangePoolLocation(location, poolName);
    onClose();
  };
  const hasNoPoolOfTheirOwn = useIsCurrentUserExternalInAllPools();
  // The creation flow opens when the selection panel has already been told to close, so its state
  // lives here and not in the panel. The sheet and the flow are siblings of SlidePanel for the
  // same reason: as its children they would depend on whether it still shows its content.
  const [isCreationOpen, openCreation, closeCreation] = useBooleanState();
  const { openCreateOrJoinPool, createOrJoinPoolSheetElement } = useCreateOrJoinPoolSheet({
    closePoolSelectionMenu: onClose,
    openPoolCreationFlow: openCreation,
  });
  return (
    <>
      <SlidePanel
        name="PoolSelector"
        title={t('pools')}
        closeIcon="x-close"
        direction="up"
        zIndex={2}
        open={open}
        onClose={onClose}
      >
        <View style={[styles.panel, { paddingBottom: bottom }]}>
          <PoolsMenu currentPoolLocation={currentPoolLocation} onChangePoolLocation={changeAndClose} />
          {hasNoPoolOfTheirOwn && (
            <View style={styles.footer}>
              <CreatePoolButton onPress={openCreateOrJoinPool} />
            </View>
          )}
        </View>
      </SlidePanel>
      {createOrJoinPoolSheetElement}
      <CreatePoolFlowSlidePanel open={isCreationOpen} onClose={closeCreation} />
    </>
  );
});

const styles = StyleSheet.create({
  panel: { flex: 1 },
  footer: { padding: Spacing.S16 },
});
