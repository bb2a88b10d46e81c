/*
 * Chooses and draws the row for an entry of the history by its type. The components find the name
 * of the initiator and, where the entry is about a column or a section, its name through
 * selectors, and put both into a translated sentence. Creations and changed values are wrapped in
 * a layout that opens a sheet with details; checks, sections and locks are plain rows. Where no
 * name is found, a translated substitute keeps the sentence readable.
 */
import type { ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { ModularDisplayRequirementsContext } from 'shared/components/modular/details';
import { getFactoryElement } from 'shared/components/pills';
import type { ModularRecordProperty } from 'shared/core/domain/record/types';
import type { ModularFolderHistoryEntry } from 'shared/core/modules/modularFolderHistory';
import { selectUsername } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { ColorValue, IconName } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import {
  selectModularFolderHistoryEntryElementName,
  selectModularFolderHistoryEntrySchemaColumn,
  selectModularFolderHistoryEntrySchemaColumnWithPaths,
} from '../selectors';
import { EntryLayoutWithCreationDetails, EntryLayoutWithDifferenceDetails } from './details';
import { EntryLayout } from './EntryLayout';

type EntryType = ModularFolderHistoryEntry['type'];
/**
 * With several types, as in 'locked' | 'unlocked', a component can read the fields that these
 * entries have in common, and has to check `type` for the others.
 */
type EntryProps<Type extends EntryType> = { entry: ModularFolderHistoryEntry & { type: Type } };
type Look = { iconName: IconName; iconColor: ColorValue };

/**
 * Locking and unlocking look the same, for a section as for the whole record. Only the sentence
 * tells them apart.
 */
const lock: Look = { iconName: 'lock-01', iconColor: 'YELLOW_EARTH' };

/**
 * `getOrLoadUsers` is called here for its effect and its result is dropped. The name itself is
 * read from the store, so the row is drawn again once it changes there.
 */
function useInitiatorName({ by }: ModularFolderHistoryEntry): string {
  // Somebody who has left the workspace isn't known yet.
  useMeshContext(ModularDisplayRequirementsContext, ({ getOrLoadUsers }) => getOrLoadUsers)([by]);
  return useSelector(selectUsername(by));
}

/**
 * For 'created' this gives "history.entryLabel.created". A new type of entry needs a translation
 * under this key, and under the next one too if it has a sheet.
 */
const rowKey = (type: EntryType) => `history.entryLabel.${type}`;
const detailsKey = (type: EntryType) => `history.entryDetailsLabel.${type}`;

function CreatedEntry({ entry }: EntryProps<'created'>) {
  const { id, modularFolderId, at, type, properties, missingSchemaColumns } = entry;
  const { t } = useTranslation();
  // Shared by the row and the sheet, which differ only in the key of their sentence.
  const i18nValues = { initiatorName: useInitiatorName(entry) };
  const schemaColumnWithPaths = useSelector(selectModularFolderHistoryEntrySchemaColumnWithPaths(modularFolderId));
  // A single missing column is enough for the message. The row doesn't say which one it is.
  const isIncomplete = Object.keys(missingSchemaColumns).length > 0;
  return (
    <EntryLayoutWithCreationDetails
      date={at}
      i18nKey={detailsKey(type)}
      i18nValues={i18nValues}
      properties={properties}
      schemaColumnWithPaths={schemaColumnWithPaths}
      onOpenDetails={() =>
        trackEvent({
          eventName: 'Click On See Modular Folder History Entry Creation Details',
          entry_id: id,
          record_id: modularFolderId,
        })
      }
    >
      <EntryLayout
        hasDetails
        date={at}
        iconName="file-plus-03"
        iconColor="GREEN_LAGOON"
        i18nKey={rowKey(type)}
        i18nValues={i18nValues}
        errorMessage={isIncomplete ? t('history.missingSchemaColumns') : undefined}
      />
    </EntryLayoutWithCreationDetails>
  );
}

/**
 * Checks and differences are both about one column, so they can share the hook below.
 */
type ColumnEntry = EntryProps<CheckType | DifferenceType>['entry'];

/** What the row of a change of one column says. */
function useColumnEntryLayout(entry: ColumnEntry) {
  const { modularFolderId, at, key, isSchemaColumnMissing, type } = entry;
  const { t } = useTranslation();
  const initiatorName = useInitiatorName(entry);
  const name = useSelector(selectModularFolderHistoryEntryElementName(modularFolderId, key));
  // The message follows the flag on the entry, the substitute name follows the lookup in the
  // store. One can appear without the other.
  return {
    date: at,
    i18nKey: rowKey(type),
    i18nValues: { initiatorName, fieldName: name ?? t('history.unknownSchemaColumnName') },
    errorMessage: isSchemaColumnMissing ? t('history.schemaColumnMissing') : undefined,
  };
}

type CheckType = 'propertyChecked' | 'propertyUnchecked';

const checkLooks: Readonly<Record<CheckType, Look>> = {
  propertyChecked: { iconName: 'check-circle', iconColor: 'GREEN_LAGOON' },
  propertyUnchecked: { iconName: 'x-circle', iconColor: 'RED_TOMATO' },
};

/**
 * The hook is called inside the JSX, but without a condition, so it runs with every render as
 * React requires.
 */
const PropertyCheckEntry = ({ entry }: EntryProps<CheckType>) => (
  <EntryLayout {...checkLooks[entry.type]} {...useColumnEntryLayout(entry)} />
);

type DifferenceType = 'propertyDefined' | 'propertyChanged' | 'propertyErased';
type Versions = { oldValue?: ModularRecordProperty; newValue?: ModularRecordProperty };

const differenceLooks: Readonly<Record<DifferenceType, Look>> = {
  propertyDefined: { iconName: 'edit-01', iconColor: 'GREEN_LAGOON' },
  propertyChanged: { iconName: 'refresh-cw-01', iconColor: 'BLUE_AZURE' },
  propertyErased: { iconName: 'eraser', iconColor: 'RED_TOMATO' },
};

/**
 * The side that is left out decides what the sheet shows: with only `newValue` the whole value
 * counts as added, with only `oldValue` as removed.
 */
function getVersions(entry: EntryProps<DifferenceType>['entry']): Versions {
  if (entry.type === 'propertyDefined') return { newValue: entry.value };
  if (entry.type === 'propertyErased') return { oldValue: entry.oldValue };
  return { oldValue: entry.oldValue, newValue: entry.newValue };
}

function PropertyDifferenceEntry({ entry }: EntryProps<DifferenceType>) {
  const { id, modularFolderId, key, type } = entry;
  const layout = useColumnEntryLayout(entry);
  // This is the column as the store has it, not as it was at the time of the entry, and it may be
  // undefined.
  const schemaColumn = useSelector(selectModularFolderHistoryEntrySchemaColumn(modularFolderId, key));
  const versions = getVersions(entry);
  // The type is taken from the new version, or from the old one where a property was erased and
  // has no other.
  const trackOpening = () =>
    trackEvent({
      eventName: 'Click On See Modular Folder History Entry Difference Details',
      entry_id: id,
      entry_type: (versions.newValue ?? versions.oldValue)?.columnType,
      record_id: modularFolderId,
    });
  // The sheet takes the date and the values of the sentence from the row's layout but has a key of
  // its own. The message about a missing column stays on the row.
  return (
    <EntryLayoutWithDifferenceDetails
      date={layout.date}
      i18nKey={detailsKey(type)}
      i18nValues={layout.i18nValues}
      {...versions}
      schemaColumn={schemaColumn}
      onOpenDetails={trackOpening}
    >
      <EntryLayout hasDetails {...differenceLooks[type]} {...layout} />
    </EntryLayoutWithDifferenceDetails>
  );
}

function SectionEntry({ entry }: EntryProps<'sectionLocked' | 'sectionUnlocked'>) {
  const { modularFolderId, at, section, isSchemaSectionMissing, type } = entry;
  const { t } = useTranslation();
  const initiatorName = useInitiatorName(entry);
  // Sections are looked up by the same selector as columns, with the section in place of the
  // column's key.
  const name = useSelector(selectModularFolderHistoryEntryElementName(modularFolderId, section));
  return (
    <EntryLayout
      {...lock}
      date={at}
      i18nKey={rowKey(type)}
      i18nValues={{ initiatorName, sectionName: name ?? t('history.unknownSchemaSectionName') }}
      errorMessage={isSchemaSectionMissing ? t('history.schemaSectionMissing') : undefined}
    />
  );
}

function LockEntry({ entry }: EntryProps<'locked' | 'unlocked'>) {
  const i18nValues = { initiatorName: useInitiatorName(entry) };
  return <EntryLayout {...lock} date={entry.at} i18nKey={rowKey(entry.type)} i18nValues={i18nValues} />;
}

/**
 * No type may be left out here, unlike in the table for values: a new type of entry doesn't
 * compile until it has a component.
 */
const renderers: { readonly [Type in EntryType]: ComponentType<EntryProps<Type>> } = {
  created: CreatedEntry,
  propertyChecked: PropertyCheckEntry,
  propertyUnchecked: PropertyCheckEntry,
  propertyDefined: PropertyDifferenceEntry,
  propertyChanged: PropertyDifferenceEntry,
  propertyErased: PropertyDifferenceEntry,
  sectionLocked: SectionEntry,
  sectionUnlocked: SectionEntry,
  locked: LockEntry,
  unlocked: LockEntry,
};

/**
 * Returns an element and not a component, so the list can use it directly as the result of
 * `renderItem`. If the lookup finds nothing, the entry is drawn as nothing instead of failing.
 */
export function getModularFolderHistoryEntryRenderer(entry: ModularFolderHistoryEntry) {
  // The compiler can't match a component from the table with this entry. The cast holds because
  // the component is looked up by the type of the very entry it is given.
  const Entry = getFactoryElement(renderers, entry.type) as ComponentType<{ entry: object }> | undefined;
  return Entry ? <Entry entry={entry} /> : null;
}
