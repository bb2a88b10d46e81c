/*
 * Lists the pool's folder schemas with a toggle each, and reports every change to the parent as a
 * show or a hide of one schema. It keeps no selection itself: the toggles follow
 * selectedSchemaIds, so the parent has to update that for a change to be seen. On request, each
 * row also tells how many folders the room has for the schema.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ZSelectionListToggle } from 'shared/components/toggle';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectPoolFolderSchemas } from 'shared/core/modules/schema';
import { Icon, type IconProps, type SelectionListItem, Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';

type SchemaListWithTogglesProps = {
  poolId: string;
  roomId: string;
  selectedSchemaIds: readonly string[];
  onShowSchema: (schemaId: string) => void;
  onHideSchema: (schemaId: string) => void;
  /** Of the room's records, behind each name, once they are known. */
  showModularFolderCount?: boolean;
};

type SchemaRowProps = { name: string; icon?: IconProps['name']; count?: number };

/** However long the name is, the number of records stays in sight. */
function SchemaRow({ name, icon, count }: SchemaRowProps) {
  // Enlarged text gets a second line, as less of a name fits on one.
  const numberOfLines = useFontScale() > 1 ? 2 : 1;
  return (
    <View style={styles.row}>
      {icon && <Icon name={icon} />}
      <Text numberOfLines={numberOfLines} style={styles.name}>
        {name}
      </Text>
      {count !== undefined && <Text color="FONT_LOW_EMPHASIS">({count})</Text>}
    </View>
  );
}

/**
 * The cast relies on the items below, whose value is built as SchemaRowProps. Being outside the
 * component, the function stays the same from render to render.
 */
const renderSchema = ({ value }: SelectionListItem) => <SchemaRow {...(value as SchemaRowProps)} />;

/** All that the pool has to fill in, and whether the room offers it. */
export function SchemaListWithToggles(props: SchemaListWithTogglesProps) {
  const { poolId, roomId, selectedSchemaIds, onShowSchema, onHideSchema, showModularFolderCount = false } = props;
  const schemas = useSelector(selectPoolFolderSchemas(poolId));
  const { isLoaded, folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  const items = useMemo(
    () =>
      schemas.map(({ id, name, icon }) => {
        // Undefined hides the number, and stands for counts that weren't asked for or aren't
        // loaded. Once they are loaded, a schema without folders shows 0, so that "none" and "not
        // known yet" look different.
        const count = showModularFolderCount && isLoaded ? (folders[id]?.length ?? 0) : undefined;
        const value: SchemaRowProps = { name, icon: ZSchemaUtils.getSchemaIconName(icon), count };
        // The label holds the count as plain text, such as "Report (3)", while the row gets the
        // name and the count apart so that it can shorten the name alone.
        return { identifier: id, label: count === undefined ? name : `${name} (${count})`, value };
      }),
    [schemas, isLoaded, folders, showModularFolderCount],
  );
  return (
    <ZSelectionListToggle
      id="room-schema-visibility-selection"
      isMultiple
      items={items}
      selected={selectedSchemaIds}
      setSelected={(_, changed, isShown) => {
        // The whole selection, given first, isn't used. Each changed item leads to a call of its
        // own, so two schemas switched on together give two calls of onShowSchema.
        for (const { identifier } of changed) (isShown ? onShowSchema : onHideSchema)(identifier);
      }}
      renderItem={renderSchema}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, paddingLeft: Spacing.S16 },
  name: { flexShrink: 1, textAlign: 'left' },
});
