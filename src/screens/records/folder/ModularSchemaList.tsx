import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { DetailGroup } from 'shared/components/directory';
import { getModularFolderSummary } from 'shared/core/domain/record';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectRoomPoolId } from 'shared/core/modules/room';
import { selectPoolFolderSchemasEnabledForRoom } from 'shared/core/modules/roomSchemaVisibility';

type ModularSchemaListProps = { roomId: string; onPress: (schemaId: string) => void };

/** What can be filled in in the room, each with the number of its records. */
export function ModularSchemaList({ roomId, onPress }: ModularSchemaListProps) {
  const poolId = useSelector(selectRoomPoolId(roomId)) ?? '';
  const schemas = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId));
  const { isLoaded, folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  return (
    <DetailGroup>
      {schemas.map(({ id, name, icon, highlightedCheckbox }) => (
        <ActionCard
          key={id}
          text={name}
          iconName={ZSchemaUtils.getSchemaIconName(icon)}
          description={isLoaded ? getModularFolderSummary(highlightedCheckbox, folders[id] ?? []) : undefined}
          showBracket
          action={() => onPress(id)}
        />
      ))}
    </DetailGroup>
  );
}
