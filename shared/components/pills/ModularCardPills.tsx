import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ModularRecordProperties } from 'shared/core/domain/record/types';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { selectSchemaRootSection } from 'shared/core/modules/schema';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { ModularPill } from './ModularPill';
import { SMALL_PILL_HEIGHT } from './Pill';
import type { PillContext, PillDisplayOptions } from './types';

/** Where room is short, the last pill gives up nearly all of it, and the words before it stay whole. */
const LATER_SHRINKS_FIRST = 10_000;

type ModularCardPillsProps = {
  schemaId: string;
  /** Keys, in the order in which they show. */
  pillColumns: readonly string[];
  recordProperties: ModularRecordProperties;
  extraContext: PillContext;
  displayOptions?: PillDisplayOptions;
  testID: string;
};

/** What a card tells of its record: the values of the columns that the workspace has chosen for it. */
export const ModularCardPills = memo(function ModularCardPills({
  schemaId,
  pillColumns,
  recordProperties,
  extraContext,
  displayOptions,
  testID,
}: ModularCardPillsProps) {
  const rootSection = useSelector(selectSchemaRootSection(schemaId));
  const hasLargeTexts = useFontScale() > 1;
  const columns = pillColumns.flatMap((key) => (rootSection && ZSchemaUtils.findColumn(rootSection, key)) ?? []);
  if (columns.length === 0) return null;
  return (
    <View style={[styles.pillsContainer, hasLargeTexts && styles.onlyWholePills]} testID={`${testID}-roomcard-pills`}>
      {columns.map((column, index) => (
        <View key={column.key} style={index === 0 ? styles.firstPill : { flexShrink: LATER_SHRINKS_FIRST ** index }}>
          <ModularPill
            compactRenderer
            withSpacer={index < columns.length - 1}
            schemaColumn={column}
            modularRecordProperty={recordProperties[column.key]}
            extraContext={extraContext}
            displayOptions={displayOptions}
          />
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  pillsContainer: { flexDirection: 'row', width: '100%' },
  // Half a letter of a large text tells nothing: a pill that doesn't fit goes to a second line, which isn't shown.
  onlyWholePills: { flexWrap: 'wrap', height: SMALL_PILL_HEIGHT, overflow: 'hidden' },
  firstPill: { flexShrink: 0, maxWidth: '60%' },
});
