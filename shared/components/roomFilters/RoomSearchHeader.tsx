/*
 * Puts a search field into the header that writes straight to the current pool's filters. The text
 * isn't kept here: each change is dispatched and comes back through the selector as the field's
 * value. There is no draft and no button to apply it, unlike with the other filters.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { selectPoolFilterState, setRoomFilterSearchText } from 'shared/core/modules/filter';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { DefaultLayoutHeader, SearchBar } from 'shared/uiKit';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';

/** The field in which people look for a room of the current pool. */
export function RoomSearchHeader({ headerRight }: { headerRight?: ReactNode }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  const { searchText = '' } = useSelector(selectPoolFilterState(poolId));
  const search = (text: string) => {
    if (poolId) dispatch(setRoomFilterSearchText({ poolId, searchText: text }));
  };
  // Back to all rooms, before the app is left.
  useAndroidBackHandler(
    searchText !== '' &&
      (() => {
        search('');
        // In React Native, true from a back handler ends the press here. Otherwise the same press
        // would go on to handlers registered earlier.
        return true;
      }),
  );
  return (
    <DefaultLayoutHeader
      disableSafeAreaBehavior
      headerOverflow
      centerHeader={false}
      header={
        <View style={styles.field}>
          <SearchBar isStatic withPlaceholderIcon placeholder={t('searchRoom')} value={searchText} onChange={search} />
        </View>
      }
      headerRight={headerRight}
    />
  );
}

const styles = StyleSheet.create({ field: { flex: 1 } });
