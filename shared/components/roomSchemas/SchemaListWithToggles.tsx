import { useMemo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { Toggle } from 'shared/components/toggle';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectPoolFolderSchemas } from 'shared/core/modules/schema';
import { type CheckerProps, Spacing, ZSelectionList } from 'shared/uiKit';

type SchemaListWithTogglesProps = {
  poolId: string;
  roomId: string;
  selectedSchemaIds: readonly string[];
  onShowSchema: (schemaId: string) => void;
  onHideSchema: (schemaId: string) => void;
  /** Of the room's records, behind each name. */
  showModularFolderCount?: boolean;
};

/** Shows the state. The whole row is what is pressed. */
const ToggleChecker = (props: CheckerProps) => (
  <View aria-hidden style={{ marginLeft: Spacing.S16, pointerEvents: 'none' }}>
    <Toggle value={props.type === 'item' && props.isSelected} setValue={props.onPress} />
  </View>
);

/** All that the pool has to fill in, and whether the room offers it. */
export function SchemaListWithToggles(props: SchemaListWithTogglesProps) {
  const { poolId, roomId, selectedSchemaIds, onShowSchema, onHideSchema, showModularFolderCount = false } = props;
  const schemas = useSelector(selectPoolFolderSchemas(poolId));
  const { folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  const items = useMemo(
    () =>
      schemas.map(({ id, name, icon }) => ({
        identifier: id,
        label: showModularFolderCount ? `${name} (${folders[id]?.length ?? 0})` : name,
        icon: ZSchemaUtils.getSchemaIconName(icon),
      })),
    [schemas, folders, showModularFolderCount],
  );
  return (
    <ZSelectionList
      id="room-schema-visibility-selection"
      isMultiple
      items={items}
      selected={selectedSchemaIds}
      setSelected={(_, changed, isShown) => {
        for (const { identifier } of changed) (isShown ? onShowSchema : onHideSchema)(identifier);
      }}
      renderChecker={ToggleChecker}
    />
  );
}
