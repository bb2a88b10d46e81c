import { useSelector } from 'react-redux';
import { ModularSchemaListContent } from 'shared/components/modular/schemaList';
import { selectRoomPoolId } from 'shared/core/modules/room';
import { selectPoolFolderSchemasEnabledForRoom } from 'shared/core/modules/roomSchemaVisibility';

type ModularSchemaListProps = { roomId: string; onPress: (schemaId: string) => void };

/** What can be filled in in the room. */
export function ModularSchemaList({ roomId, onPress }: ModularSchemaListProps) {
  const poolId = useSelector(selectRoomPoolId(roomId)) ?? '';
  const schemas = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId));
  return <ModularSchemaListContent roomId={roomId} schemas={schemas} onPress={onPress} />;
}
