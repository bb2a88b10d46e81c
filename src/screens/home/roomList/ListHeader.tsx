/*
 * Draws what precedes the rooms: the banner for an outdated version, a row of cards that lead to
 * the map and to the planning, and the button that resets the filters. It takes no props and reads
 * what it needs from the store, so the list can keep one element of it for good.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { MapButtonContainer } from 'shared/components/map/mapButton';
import { ResetRoomFiltersButton } from 'shared/components/roomFilters';
import { PoolAddonsSelectors, useSubscribeToPoolAddons } from 'shared/core/modules/poolAddons';
import { Spacing } from 'shared/uiKit';
import { PlanningMobileViewButton } from 'src/screens/planning';
import { OutdatedVersionBanner } from './OutdatedVersionBanner';

/**
 * Made once, so that the map button gets the same object at every drawing.
 */
const homeMap = { location: 'Home' } as const;

/** Stands above the first room and scrolls with the list. */
export function ListHeader() {
  useSubscribeToPoolAddons();
  // Without planning the map card has the whole row. With it, both cards have flex 1 and each
  // takes half of what the gap leaves.
  const isPlanningEnabled = useSelector(PoolAddonsSelectors.selectPlanningEnabled);
  return (
    <>
      <OutdatedVersionBanner />
      <View style={styles.cards}>
        <View style={styles.card}>
          <MapButtonContainer type="rooms" context={homeMap} center={isPlanningEnabled} />
        </View>
        {isPlanningEnabled && (
          <View style={styles.card}>
            <PlanningMobileViewButton />
          </View>
        )}
      </View>
      <View style={styles.reset}>
        <ResetRoomFiltersButton />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', gap: Spacing.S8, paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S16 },
  card: { flex: 1 },
  reset: { paddingHorizontal: Spacing.S16 },
});
