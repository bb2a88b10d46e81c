/*
 * Shows the user's workspaces as a selection list with the current one preselected. Store entries
 * become list items identified by workspace id, and each item carries its entry so that the row
 * can be drawn from it. A selection travels back as an id, is looked up among the entries, and
 * reaches the owner after a short delay unless it is the current workspace. The row is exported on
 * its own and takes its count and padding from whoever renders it.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { constants } from 'shared/core/domain/constants';
import type { Pool } from 'shared/core/domain/pool';
import { isSameLocation, type PoolLocation } from 'shared/core/modules/pool';
import { Color, Spacing, Text } from 'shared/uiKit';
import { type SelectionListItem, ZSelectionListUncontrolled } from 'shared/uiKit/selectionList';
import { PoolLogo } from './PoolLogo';
import { selectUserPools, type UserPoolEntry, useExternalAwarePoolName, useExternalPoolVariant } from './userPools';

type PoolsMenuItemProps = { location: PoolLocation; pool: Pool; notifCount: number; noPadding?: boolean };

/**
 * A count of 0 draws no badge. The logo's dot stays off in this row, where the number in the badge
 * takes its place.
 */
export function PoolsMenuItem({ location, pool, notifCount, noPadding = false }: PoolsMenuItemProps) {
  const isExternal = useExternalPoolVariant(location.poolId);
  const name = useExternalAwarePoolName(pool, isExternal);
  return (
    <View style={[styles.row, !noPadding && styles.padding]}>
      <PoolLogo poolId={location.poolId} variant="small" withExternalVariant={isExternal} showNotificationDot={false} />
      <Text size="TITLE" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {notifCount !== 0 && (
        <View style={styles.badge}>
          <Text size={13} color="WHITE" allowFontScaling={false} style={styles.count}>
            {notifCount}
          </Text>
        </View>
      )}
    </View>
  );
}

type PoolsMenuProps = {
  currentPoolLocation?: PoolLocation;
  onChangePoolLocation: (location: PoolLocation, poolName: string) => void;
  hideNotification?: boolean;
  maxHeight?: number;
};

/** Every workspace that the user can switch to. It reports the choice and leaves the switch to its owner. */
export function PoolsMenu({
  currentPoolLocation,
  onChangePoolLocation,
  hideNotification = false,
  maxHeight,
}: PoolsMenuProps) {
  const userPools = useSelector(selectUserPools);
  // selectUserPools is memoized, so the items stay the same objects until its inputs change.
  const items = useMemo(
    () => userPools.map((value) => ({ identifier: value.pool.id, label: value.pool.name, value })),
    [userPools],
  );

  // Only the first id is read. An empty array gives undefined, which matches no workspace, and
  // nothing happens.
  const onSelect = ([poolId]: string[]) => {
    const chosen = userPools.find(({ pool }) => pool.id === poolId);
    if (!chosen) return;
    // The choice is seen before the switch changes the whole screen.
    setTimeout(() => {
      // Compared with the location from the render in which the choice was made. Without this
      // check, choosing the current workspace would switch to it again and announce a change.
      if (isSameLocation(chosen.location, currentPoolLocation)) return;
      onChangePoolLocation(chosen.location, chosen.pool.name);
    }, constants.POOL_SELECTION_TIME);
  };

  const renderItem = ({ value }: SelectionListItem) => {
    // The list's item type doesn't tell what value holds. The cast is right as long as items puts
    // a whole UserPoolEntry there.
    const { location, pool, unreadCount } = value as UserPoolEntry;
    return <PoolsMenuItem location={location} pool={pool} notifCount={hideNotification ? 0 : unreadCount} />;
  };

  return (
    <ZSelectionListUncontrolled
      items={items}
      defaultValue={currentPoolLocation?.poolId}
      minSelection={1}
      onSelect={onSelect}
      renderItem={renderItem}
      style={{ maxHeight }}
    />
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  padding: { paddingHorizontal: Spacing.S16 },
  name: { flexShrink: 1 },
  badge: {
    minWidth: 16,
    height: 16,
    paddingHorizontal: Spacing.S4,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Color.RED_TOMATO,
  },
  count: { lineHeight: 14 },
});
