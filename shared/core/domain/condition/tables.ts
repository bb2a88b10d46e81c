import type { ModularRecordProperty } from '../record/types';
import { type ZColumnType, ZSchemaRemarkableColumns } from '../schema/columnTypes';
import { checks, days, emptiness, numbers, oneOfKeys, readKeys, sameKey, severalKeys, texts } from './comparisons';
import { type MetadataPredicate, onProperty, onRoomProperty, type PredicateGroup } from './predicates';

const standalone = onProperty(emptiness);

export const selectMultipleCondition = {
  standalone,
  selectMultiple: onProperty(severalKeys),
} satisfies PredicateGroup;

export const selectSingleCondition = {
  standalone,
  selectSingle: onProperty(sameKey),
  selectMultiple: onProperty(oneOfKeys),
} satisfies PredicateGroup;

const isCheckedByAnyOf = ({ value, updatedBy }: ModularRecordProperty, users?: ModularRecordProperty) =>
  value === true && readKeys(users?.value).includes(updatedBy);

/** By the column type of the record's own value, as `sanitizeColumnType` gives it. */
export const conditions: Partial<Record<ZColumnType, PredicateGroup>> = {
  attachment: { standalone },
  checkbox: {
    standalone,
    checkbox: onProperty(checks),
    user: {
      isCheckedByAnyOf: { translationKey: 'isCheckedByAnyOf', check: isCheckedByAnyOf },
      isCheckedByNoneOf: {
        translationKey: 'isCheckedByNoneOf',
        check: (property, users) => !isCheckedByAnyOf(property, users),
      },
    },
  },
  date: { standalone, date: onProperty(days) },
  number: { standalone, number: onProperty(numbers), currency: onProperty(numbers) },
  selectMultiple: selectMultipleCondition,
  selectSingle: selectSingleCondition,
  shortText: { standalone, shortText: onProperty(texts), longText: onProperty(texts) },
  // A column takes one user or several: both kinds of predicates make sense.
  user: { standalone, user: { ...onProperty(severalKeys), ...onProperty(sameKey), ...onProperty(oneOfKeys) } },
};

/** The type whose predicates serve the columns of this one. */
export function sanitizeColumnType(type: ZColumnType): ZColumnType {
  switch (type) {
    case 'automatedAutoIncrement':
    case 'longText':
    case 'roomName':
      return 'shortText';
    case 'automatedCreatedAt':
      return 'date';
    case 'automatedCreatedBy':
    case 'roomMembers':
      return 'user';
    case 'currency':
      return 'number';
    // All that one can ask of these is whether there is anything.
    case 'geolocation':
    case 'join':
    case 'signature':
      return 'attachment';
    default:
      return type;
  }
}

/** By the collection of the record. The names of the predicates tell which of the room's values they are about. */
export const metadataConditions: Record<'folder', PredicateGroup<MetadataPredicate>> = {
  folder: {
    standalone: {
      isNotArchived: { translationKey: 'isNotArchived', check: ({ room }) => !room?.isArchivedForAll },
    },
    selectMultiple: {
      ...onRoomProperty(ZSchemaRemarkableColumns.ROOM_LABELS, severalKeys),
      ...onRoomProperty(ZSchemaRemarkableColumns.ROOM_STATUS, sameKey),
      ...onRoomProperty(ZSchemaRemarkableColumns.ROOM_STATUS, oneOfKeys),
    },
  },
};
