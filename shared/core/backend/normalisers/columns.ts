/*
 * Translates column types and definitions between the app and the back end, in both directions. On
 * the way out several app types fold into one raw type, and settings such as allowMultiple,
 * property or automation record which one it was; on the way in these settings choose the app type
 * again. A bare type has no settings, so its way back can only settle for one candidate. A new
 * column type needs its place in the table and in both switches.
 */
import type { ColumnDefinition, ZColumnType } from '../../domain/schema/columnTypes';
import type { SchemaColumn } from '../../domain/schema/types';
import type { RawColumnDefinition, RawColumnType } from '../raw';

/**
 * The back end knows fewer column types than the app: what the app tells apart by type, such as a single and a multiple
 * choice, the back end tells apart by the column's settings.
 */
const rawColumnTypes: Readonly<Record<ZColumnType, RawColumnType>> = {
  attachment: 'attachment',
  automatedAutoIncrement: 'shortText',
  automatedCreatedAt: 'date',
  automatedCreatedBy: 'user',
  checkbox: 'checkbox',
  currency: 'currency',
  date: 'date',
  geolocation: 'geolocation',
  join: 'join',
  longText: 'longText',
  number: 'number',
  roomMembers: 'roomProperty',
  roomName: 'roomProperty',
  selectMultiple: 'select',
  selectSingle: 'select',
  shortText: 'shortText',
  signature: 'signature',
  user: 'user',
};

/**
 * Several types share a result: selectSingle and selectMultiple both give 'select'. The result
 * alone therefore doesn't lead back to the type it came from.
 */
export const toRawColumnType = (type: ZColumnType): RawColumnType => rawColumnTypes[type];

/** For a value that comes without its column. Nothing for a type that this version doesn't know. */
export function toColumnType(rawType: RawColumnType): ZColumnType | undefined {
  // 'roomProperty' and 'select' are not keys of the table, so without these two lines they would
  // count as unknown. A room's name can't be told from its members here, and the members are
  // assumed.
  if (rawType === 'roomProperty') return 'roomMembers';
  if (rawType === 'select') return 'selectMultiple';
  // The remaining raw types have the same name in the app. An automated column comes back as its
  // plain type: automatedCreatedAt goes out as 'date' and returns as 'date'.
  return rawType in rawColumnTypes ? rawType : undefined;
}

/**
 * Settings are copied one by one instead of spreading the definition, because toRawColumn passes a
 * whole column, whose index and name would otherwise end up in the raw definition too.
 */
export function toRawDefinition(definition: ColumnDefinition): RawColumnDefinition {
  switch (definition.type) {
    case 'attachment':
      return { type: 'attachment', mode: definition.mode, photoQualityHD: definition.photoQualityHD };
    case 'automatedAutoIncrement':
      // A prefix 'A-' goes out as a shortText with the automation { behavior: 'autoIncrement',
      // prefix: 'A-' }. The way back recognises the column by that behavior and takes the prefix
      // from there.
      return { type: 'shortText', automation: { behavior: 'autoIncrement', prefix: definition.prefix } };
    case 'automatedCreatedAt':
      return { type: 'date', automation: { behavior: 'createdAt' }, displayTime: definition.displayTime };
    case 'automatedCreatedBy':
      return { type: 'user', automation: { behavior: 'createdBy' } };
    case 'checkbox':
      return { type: 'checkbox', mode: definition.mode, isLockingSection: definition.isLockingSection };
    case 'date':
      return { type: 'date', displayTime: definition.displayTime };
    case 'number':
      return { type: 'number', symbol: definition.symbol };
    case 'roomMembers':
      return { type: 'roomProperty', property: 'members' };
    case 'roomName':
      return { type: 'roomProperty', property: 'name' };
    case 'selectMultiple':
    case 'selectSingle':
      return {
        type: 'select',
        allowMultiple: definition.type === 'selectMultiple',
        allowColor: definition.allowColor,
        options: definition.options,
      };
    case 'user':
      return { type: 'user', allowMultiple: definition.allowMultiple };
    case 'currency':
    case 'geolocation':
    case 'join':
    case 'longText':
    case 'shortText':
    case 'signature':
      return { type: definition.type };
  }
}

export const toRawColumn = (column: SchemaColumn) => ({
  index: column.index,
  name: column.name,
  definition: toRawDefinition(column),
});

/** Gives nothing for a type or an automation that this version doesn't know. */
export function toColumnDefinitionFromFirestoreColumnDefinition(
  definition: RawColumnDefinition,
): ColumnDefinition | undefined {
  switch (definition.type) {
    case 'attachment':
      return { type: 'attachment', mode: definition.mode, photoQualityHD: definition.photoQualityHD };
    case 'checkbox':
      // Definitions without isLockingSection count as not locking.
      return { type: 'checkbox', mode: 'completion', isLockingSection: definition.isLockingSection ?? false };
    case 'date': {
      const { automation, displayTime } = definition;
      if (!automation) return { type: 'date', displayTime };
      // An automation other than createdAt gives undefined instead of a plain date, since the
      // column would otherwise pass for one without automation. The cases shortText and user
      // follow the same rule.
      return automation.behavior === 'createdAt' ? { type: 'automatedCreatedAt', displayTime } : undefined;
    }
    case 'join':
      return { type: 'join', collection: definition.collection };
    case 'number':
      return { type: 'number', symbol: definition.symbol };
    case 'roomProperty':
      if (definition.property === 'name') return { type: 'roomName' };
      return definition.property === 'members' ? { type: 'roomMembers' } : undefined;
    case 'select': {
      const { allowMultiple, options, allowColor } = definition;
      // A missing allowMultiple counts as a single choice.
      return { type: allowMultiple ? 'selectMultiple' : 'selectSingle', options, allowColor };
    }
    case 'shortText': {
      const { automation } = definition;
      if (!automation) return { type: 'shortText' };
      if (automation.behavior !== 'autoIncrement') return undefined;
      return { type: 'automatedAutoIncrement', prefix: automation.prefix };
    }
    case 'user': {
      const { automation, allowMultiple } = definition;
      if (!automation) return { type: 'user', allowMultiple };
      return automation.behavior === 'createdBy' ? { type: 'automatedCreatedBy' } : undefined;
    }
    case 'currency':
    case 'geolocation':
    case 'longText':
    case 'signature':
      return { type: definition.type };
    default:
      return undefined;
  }
}
