/*
 * Shows a map button above the records if the schema has a geolocation column or at least one of
 * the given records has a geolocation, and nothing otherwise.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { MapButtonContainer } from 'shared/components/map/mapButton';
import { modularFolderHasGeolocation } from 'shared/core/domain/record';
import type { ModularFolders } from 'shared/core/modules/modularFolder';
import { selectSchemaHasGeolocationColumn } from 'shared/core/modules/schema';
import { Spacing } from 'shared/uiKit';

type ModularFoldersMapButtonProps = { roomId: string; schemaId: string; folders: ModularFolders };

/** Where records have places, or may get one. */
export function ModularFoldersMapButton({ roomId, schemaId, folders }: ModularFoldersMapButtonProps) {
  const hasColumn = useSelector(selectSchemaHasGeolocationColumn(schemaId));
  // Memoized so that the button gets the same object until the room or the schema changes.
  const context = useMemo(() => ({ location: 'ModularFolders', roomId, schemaId }) as const, [roomId, schemaId]);
  // The column is asked first, which spares going through the records. Without it, one record with
  // a geolocation among many is enough, and an empty set of folders gives no button.
  if (!hasColumn && !Object.values(folders).some(modularFolderHasGeolocation)) return null;
  return (
    <View style={styles.place}>
      <MapButtonContainer type="modularFolders" context={context} />
    </View>
  );
}

const styles = StyleSheet.create({ place: { paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S16 } });
