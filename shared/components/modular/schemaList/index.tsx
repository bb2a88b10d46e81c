/*
 * Draws a card for each given schema, with a summary of the room's records of that kind. The
 * schemas come from the caller, so a kind without any records gets its card too.
 */
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { DetailGroup } from 'shared/components/directory';
import { getModularFolderSummary } from 'shared/core/domain/record';
import { type FolderSchema, ZSchemaUtils } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';

type ModularSchemaListContentProps = {
  roomId: string;
  schemas: readonly FolderSchema[];
  /**
   * Without it no card is disabled.
   */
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
  // The records are grouped by schema id, and a schema without an entry counts as an empty list.
  // Until they are loaded the cards carry no summary, so that nobody takes "not known yet" for
  // "none".
  const { isLoaded, folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  return (
    <DetailGroup>
      {schemas.map((schema) => (
        <ActionCard
          key={schema.id}
          id={`ide2e-ticket-${schema.name.replaceAll(' ', '-')}`}
          text={schema.name}
          iconName={ZSchemaUtils.getSchemaIconName(schema.icon)}
          description={
            isLoaded ? getModularFolderSummary(schema.highlightedCheckbox, folders[schema.id] ?? []) : undefined
          }
          showBracket
          disabled={isSchemaDisabled?.(schema)}
          greyedWhenDisabled
          action={() => onPress(schema.id)}
        />
      ))}
    </DetailGroup>
  );
}
