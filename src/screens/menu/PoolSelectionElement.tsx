/*
 * Shows the current workspace as a header row and, when there is something to choose, opens the
 * selector from it. The wrapper reads the workspace and its location from the store and passes
 * both on as props, so the row can count on having them. A choice in the selector comes back as a
 * location and a name; the switch is then dispatched and announced, and the selector and the
 * drawer close.
 */
import { DrawerActions } from '@react-navigation/native';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Pool } from 'shared/core/domain/pool';
import { showSuccess } from 'shared/core/modules/alert';
import { HapticService } from 'shared/core/modules/notifications';
import {
  PoolActions,
  type PoolLocation,
  selectCurrentPool,
  selectCurrentPoolLocation,
  selectHasUnreadPool,
  selectUserPoolCount,
} from 'shared/core/modules/pool';
import { Icon, Pressable, Spacing, styleObject, Text, withDependencyWrapper } from 'shared/uiKit';
import { useBooleanState, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useNavigationService } from 'src/navigation';
import { PoolLogo } from './PoolLogo';
import { PoolSelectorImplementation } from './PoolSelector';
import { useExternalAwarePoolName, useExternalPoolVariant, useIsCurrentUserExternalInAllPools } from './userPools';

type CurrentPool = { currentPool: Pool; currentPoolLocation: PoolLocation };

/** Switches to another workspace and says so. */
function useChangePool(onChanged: () => void) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The callback keeps its identity as long as t, dispatch and onChanged do.
  // PoolSelectorImplementation is memoized, so a new function on each render would make it render
  // again for nothing.
  return useCallback(
    (location: PoolLocation, name: string) => {
      dispatch(PoolActions.switchPool(location));
      dispatch(showSuccess({ title: t('poolChanged', { name }) }));
      // The feedback isn't awaited: if it fails, the error is logged and the closing goes on.
      HapticService.renderFeedback('success').catch(console.error);
      onChanged();
    },
    [t, dispatch, onChanged],
  );
}

function PoolElement({ currentPool, currentPoolLocation }: CurrentPool) {
  // The same flag goes to the name and to the logo, so the suffix and the handshake icon appear
  // together.
  const isExternal = useExternalPoolVariant(currentPoolLocation.poolId);
  const name = useExternalAwarePoolName(currentPool, isExternal);
  const hasUnreadPool = useSelector(selectHasUnreadPool);
  const hasSeveralPools = useSelector(selectUserPoolCount) > 1;
  // Who is only a guest finds the way to a workspace of their own in the selector.
  const isSelectable = useIsCurrentUserExternalInAllPools() || hasSeveralPools;
  const [isSelectorOpen, openSelector, closeSelector] = useBooleanState();
  const navigationService = useNavigationService();
  // The selector calls its onClose after the change too, so closeSelector runs twice in one
  // switch.
  const leave = useCallback(() => {
    closeSelector();
    navigationService.dispatch(DrawerActions.closeDrawer());
  }, [closeSelector, navigationService]);
  const changePool = useChangePool(leave);
  // The inset pads the outer view and not the row, which keeps its height of 54 below the status
  // bar.
  const { top } = useSafeAreaInsets();

  return (
    <View style={[styleObject.borderBottom, { paddingTop: top }]}>
      <Pressable
        accessibilityLabel={name}
        disabled={!isSelectable}
        onPress={openSelector}
        style={dimmedWhilePressed(styles.row)}
      >
        <PoolLogo
          poolId={currentPoolLocation.poolId}
          withExternalVariant={isExternal}
          showNotificationDot={hasUnreadPool}
        />
        <Text size="TITLE" numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {isSelectable && <Icon name="chevron-selector-vertical" />}
      </Pressable>
      <PoolSelectorImplementation
        open={isSelectorOpen}
        onClose={closeSelector}
        currentPoolLocation={currentPoolLocation}
        onChangePoolLocation={changePool}
      />
    </View>
  );
}

/** The current workspace, with the way to the others. */
export const PoolSelectionElement = withDependencyWrapper<object, CurrentPool>(PoolElement, () => {
  const currentPool = useSelector(selectCurrentPool);
  const currentPoolLocation = useSelector(selectCurrentPoolLocation);
  // While either value is missing the result is falsy, and there are no props to give to
  // PoolElement.
  return currentPool && currentPoolLocation && { currentPool, currentPoolLocation };
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S12,
    height: 54,
    paddingHorizontal: Spacing.S16,
  },
  name: { flex: 1 },
});
