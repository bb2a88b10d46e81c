/*
 * Lists the schemas enabled for a room and hands the id of the pressed one to the caller. The room
 * leads to its pool, and pool and room together to the schemas.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { ModularSchemaListContent } from 'shared/components/modular/schemaList';
import { RoomOrCardSelectors } from 'shared/core/modules/room';
import { selectPoolFolderSchemasEnabledForRoom } from 'shared/core/modules/roomSchemaVisibility';
import { selectAreSchemasLoaded } from 'shared/core/modules/schema';
import { Preloader, Text } from 'shared/uiKit';

type ModularSchemaListProps = { roomId: string; onPress: (schemaId: string) => void };

/** What can be filled in in the room. */
export function ModularSchemaList({ roomId, onPress }: ModularSchemaListProps) {
  const { t } = useTranslation();
  // Without network, a room that was never opened here is only known by its card.
  const poolId = useSelector(RoomOrCardSelectors.selectRoomPoolId(roomId)) ?? '';
  const schemas = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId));
  const areSchemasLoaded = useSelector(selectAreSchemasLoaded(poolId));
  // An empty list can mean two things, and the loaded flag tells them apart: still on their way,
  // or none enabled. Schemas that are already there show at once, whatever the flag says.
  if (schemas.length === 0) {
    if (!areSchemasLoaded) return <Preloader transparent />;
    return <Text color="FONT_LOW_EMPHASIS">{t('schemasActionSheet.empty')}</Text>;
  }
  return <ModularSchemaListContent roomId={roomId} schemas={schemas} onPress={onPress} />;
}
