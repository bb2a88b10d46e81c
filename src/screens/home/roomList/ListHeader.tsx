import { StyleSheet, View } from 'react-native';
import { ResetRoomFiltersButton } from 'shared/components/roomFilters';
import { useSubscribeToPoolAddons } from 'shared/core/modules/poolAddons';
import { Spacing } from 'shared/uiKit';
import { OutdatedVersionBanner } from './OutdatedVersionBanner';

/** Stands above the first room and scrolls with the list. */
export function ListHeader() {
  useSubscribeToPoolAddons();
  return (
    <>
      <OutdatedVersionBanner />
      <View style={styles.reset}>
        <ResetRoomFiltersButton />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ reset: { paddingHorizontal: Spacing.S16 } });
