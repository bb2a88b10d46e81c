import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { getModularFolderSummary } from 'shared/core/domain/record';
import { type FolderSchema, ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { PixelSize, styleObject } from 'shared/uiKit';

type ModularSchemaListContentProps = {
  roomId: string;
  schemas: readonly FolderSchema[];
  isSchemaDisabled?: (schema: FolderSchema) => boolean;
  onPress: (schemaId: string) => void;
};

/** Kinds of records, each with the number of those that the room has. */
export function ModularSchemaListContent({
  roomId,
  schemas,
  isSchemaDisabled,
  onPress,
}: ModularSchemaListContentProps) {
  const { isLoaded, folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  return (
    <View>
      {schemas.map((schema, index) => {
        const { id, name, icon, highlightedCheckbox } = schema;
        return (
          <View key={id} style={[styles.row, index < schemas.length - 1 && styleObject.borderBottom]}>
            <ActionCard
              id={`ide2e-ticket-${name.replaceAll(' ', '-')}`}
              text={name}
              iconName={ZSchemaUtils.getSchemaIconName(icon)}
              description={isLoaded ? getModularFolderSummary(highlightedCheckbox, folders[id] ?? []) : undefined}
              showBracket
              disabled={isSchemaDisabled?.(schema)}
              greyedWhenDisabled
              action={() => onPress(id)}
            />
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({ row: { minHeight: PixelSize.S56, justifyContent: 'center' } });
