import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { getModularFolderSummary } from 'shared/core/domain/record';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectRoomPoolId } from 'shared/core/modules/room';
import { selectPoolFolderSchemasEnabledForRoom } from 'shared/core/modules/roomSchemaVisibility';
import { PixelSize, styleObject } from 'shared/uiKit';

type ModularSchemaListProps = { roomId: string; onPress: (schemaId: string) => void };

/** What can be filled in in the room, each with the number of its records. */
export function ModularSchemaList({ roomId, onPress }: ModularSchemaListProps) {
  const poolId = useSelector(selectRoomPoolId(roomId)) ?? '';
  const schemas = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId));
  const { isLoaded, folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  return (
    <View>
      {schemas.map(({ id, name, icon, highlightedCheckbox }, index) => (
        <View key={id} style={[styles.row, index < schemas.length - 1 && styleObject.borderBottom]}>
          <ActionCard
            text={name}
            iconName={ZSchemaUtils.getSchemaIconName(icon)}
            description={isLoaded ? getModularFolderSummary(highlightedCheckbox, folders[id] ?? []) : undefined}
            showBracket
            action={() => onPress(id)}
          />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { minHeight: PixelSize.S56, justifyContent: 'center' } });
