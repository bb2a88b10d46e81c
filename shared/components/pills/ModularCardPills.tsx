import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ModularRecordProperties } from 'shared/core/domain/record/types';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { selectSchemaRootSection } from 'shared/core/modules/schema';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { ModularPill } from './ModularPill';
import { getSmallPillHeight } from './Pill';
import type { PillContext, PillDisplayOptions } from './types';

/** The icon and some letters: less of a pill would tell nothing. */
const LEAST_WIDTH = 88;

/**
 * Each pill takes what it needs of the room that those before it have left. Where that is too little, it and the rest
 * go to a second line, which isn't shown. Only what follows something goes there: here it's an edge without a width.
 */
function RoomForPills({
  pills: [first, ...others],
  isFirst = false,
}: {
  pills: readonly ReactNode[];
  isFirst?: boolean;
}) {
  const fontScale = useFontScale();
  if (!first) return null;
  return (
    <View style={[styles.line, { height: getSmallPillHeight(fontScale) }]}>
      <View style={styles.edge} />
      <View style={[styles.room, { flexBasis: LEAST_WIDTH * fontScale }]}>
        <View style={[styles.pill, isFirst && styles.firstPill]}>{first}</View>
        <RoomForPills pills={others} />
      </View>
    </View>
  );
}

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
  const columns = pillColumns.flatMap((key) => (rootSection && ZSchemaUtils.findColumn(rootSection, key)) ?? []);
  if (columns.length === 0) return null;
  return (
    <View style={styles.pillsContainer} testID={`${testID}-roomcard-pills`}>
      <RoomForPills
        isFirst
        pills={columns.map((column, index) => (
          <ModularPill
            key={column.key}
            compactRenderer
            withSpacer={index < columns.length - 1}
            schemaColumn={column}
            modularRecordProperty={recordProperties[column.key]}
            extraContext={extraContext}
            displayOptions={displayOptions}
          />
        ))}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  pillsContainer: { flexDirection: 'row', width: '100%' },
  line: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', overflow: 'hidden' },
  edge: { height: '100%' },
  room: { flexDirection: 'row', flexGrow: 1, flexShrink: 1 },
  pill: { flexShrink: 1 },
  firstPill: { maxWidth: '60%' },
});
