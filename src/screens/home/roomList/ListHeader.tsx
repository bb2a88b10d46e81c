import { StyleSheet, View } from 'react-native';
import { MapButtonContainer } from 'shared/components/map/mapButton';
import { ResetRoomFiltersButton } from 'shared/components/roomFilters';
import { useSubscribeToPoolAddons } from 'shared/core/modules/poolAddons';
import { Spacing } from 'shared/uiKit';
import { OutdatedVersionBanner } from './OutdatedVersionBanner';

const homeMap = { location: 'Home' } as const;

/** Stands above the first room and scrolls with the list. */
export function ListHeader() {
  useSubscribeToPoolAddons();
  return (
    <>
      <OutdatedVersionBanner />
      <View style={styles.map}>
        <MapButtonContainer type="rooms" context={homeMap} />
      </View>
      <View style={styles.reset}>
        <ResetRoomFiltersButton />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  map: { paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S16 },
  reset: { paddingHorizontal: Spacing.S16 },
});
