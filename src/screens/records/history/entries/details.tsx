/*
 * Makes a row of the history pressable and opens a sheet with the values behind it. One wrapper
 * lists the properties that a record was created with, the other shows the difference between two
 * versions of one property. Both only build the content and leave the sheet to a shared wrapper.
 * The row comes in as children, so its sentence can differ from the one in the sheet.
 */
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ModularDisplayRequirementsProvider } from 'shared/components/modular/details';
import type { ModularRecordProperties, ModularRecordProperty } from 'shared/core/domain/record/types';
import { type SchemaColumn, ZSchemaUtils } from 'shared/core/domain/schema';
import { Pressable, Sheet, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { DifferenceLayout, getSimplifiedValuesFromModularRecordProperties } from '../difference';
import type { selectModularFolderHistoryEntrySchemaColumnWithPaths } from '../selectors';
import { type EntrySentence, EntryText, FullDate } from './EntryLayout';

type EntryDetailsProps = EntrySentence & { date: Date; content: ReactNode };

const sheet = Sheet({ native: 'bottom', web: 'anchored' });

function EntryDetails({ date, content, onClose, ...sentence }: EntryDetailsProps & { onClose: () => void }) {
  const { t } = useTranslation();
  return (
    <sheet.Paper width={365}>
      <sheet.Header onClose={onClose}>{t('history.details')}</sheet.Header>
      <sheet.Content>
        {/* Drawn outside of the list and what is given to it. */}
        <ModularDisplayRequirementsProvider>
          <View style={styles.details}>
            <View style={styles.line}>
              <FullDate date={date} />
            </View>
            <View style={styles.line}>
              <EntryText {...sentence} />
            </View>
            {content}
          </View>
        </ModularDisplayRequirementsProvider>
      </sheet.Content>
    </sheet.Paper>
  );
}

/** The values that an entry is about. */
export const EntryDetailsSheet = sheet.create<EntryDetailsProps>(() => EntryDetails);

/**
 * The date and the sentence in these props are those of the sheet. The row in `children` has been
 * given its own.
 */
type WithDetailsProps = EntryDetailsProps & { children: ReactNode; onOpenDetails?: () => void };

function EntryLayoutWithDetails({ children, onOpenDetails, ...details }: WithDetailsProps) {
  const { t } = useTranslation();
  const { element, open } = EntryDetailsSheet.use(details);
  // The callback is told first, then the sheet opens. It is optional, and its result isn't used.
  const press = () => {
    onOpenDetails?.();
    open();
  };
  return (
    <>
      <Pressable
        accessibilityLabel={t('history.seeEntryDetails')}
        style={dimmedWhilePressed(undefined)}
        onPress={press}
      >
        {children}
      </Pressable>
      {element}
    </>
  );
}

/**
 * Taken from the selector's result, so that a change there shows up here when the types are
 * checked.
 */
type Columns = ReturnType<ReturnType<typeof selectModularFolderHistoryEntrySchemaColumnWithPaths>>;

type EntryLayoutWithCreationDetailsProps = Omit<WithDetailsProps, 'content'> & {
  properties: ModularRecordProperties;
  schemaColumnWithPaths: Columns;
};

/** In the order of the record's screen. What has no column any more comes last. */
function orderProperties(properties: ModularRecordProperties, columns: Columns) {
  // All properties without a column share one place. Their difference is then 0 and the keys
  // decide, which gives the same order however the object was filled. With b at 0, a at 2, and z
  // and x without a column, the order is b, a, x, z.
  const placeOf = (key: string) => columns[key]?.absoluteIndex ?? Number.MAX_SAFE_INTEGER;
  return Object.entries(properties).sort(([a], [b]) => placeOf(a) - placeOf(b) || (a < b ? -1 : 1));
}

export function EntryLayoutWithCreationDetails({
  properties,
  schemaColumnWithPaths: columns,
  ...row
}: EntryLayoutWithCreationDetailsProps) {
  const { t } = useTranslation();
  // Sorts and builds the list again only when the properties, the columns or the language function
  // change, not with every render of the row.
  const content = useMemo(
    () =>
      orderProperties(properties, columns).map(([key, { columnType, value }]) => {
        // Undefined for a column that is gone. The value can still be drawn, because its type was
        // stored with it, and it stands under the name for unknown columns.
        const column = columns[key];
        const name = column && ZSchemaUtils.getStringPath(column.path, column.element, false);
        return (
          <View key={key} style={styles.value}>
            <Text weight="bold">{`${name ?? t('history.unknownSchemaColumnName')}:`}</Text>
            <DifferenceLayout valueType={columnType} addedValue={value ?? undefined} schemaColumn={column?.element} />
          </View>
        );
      }),
    [properties, columns, t],
  );
  return <EntryLayoutWithDetails {...row} content={content} />;
}

type EntryLayoutWithDifferenceDetailsProps = Omit<WithDetailsProps, 'content'> & {
  oldValue?: ModularRecordProperty;
  newValue?: ModularRecordProperty;
  schemaColumn?: SchemaColumn;
};

/**
 * Either version may be absent: a property that was just defined has no old one, and an erased one
 * has no new one.
 */
export function EntryLayoutWithDifferenceDetails({
  oldValue,
  newValue,
  schemaColumn,
  ...row
}: EntryLayoutWithDifferenceDetailsProps) {
  // Choices that went from a and b to b and c give c as added and a as removed. Where the column
  // types differ there is no difference, and the sheet shows only the date and the sentence.
  const difference = getSimplifiedValuesFromModularRecordProperties(oldValue, newValue);
  return (
    <EntryLayoutWithDetails
      {...row}
      content={difference && <DifferenceLayout {...difference} schemaColumn={schemaColumn} />}
    />
  );
}

const styles = StyleSheet.create({
  details: { gap: Spacing.S16, paddingVertical: Spacing.S16 },
  line: { flexDirection: 'row' },
  value: { gap: Spacing.S4 },
});
