import type { ModularRecordProperties, ModularRecordProperty } from '../record/types';
import type { ZColumnType } from '../schema/columnTypes';

/** What surrounds a record. */
export type RecordContext = {
  room?: { isArchivedForAll?: boolean; record?: { properties: ModularRecordProperties } };
};

type Predicate<Subject extends unknown[]> = {
  /** Of the predicate's label. It equals the predicate's name. */
  translationKey: string;
  /** The value is the one to compare with. A standalone predicate gets none. */
  check(...subject: [...Subject, value?: ModularRecordProperty]): boolean;
};

export type ConditionPredicate = Predicate<[property: ModularRecordProperty]>;
export type MetadataPredicate = Predicate<[context: RecordContext, extra: object]>;

/** By the column type of the value to compare with, then by name. */
export type PredicateGroup<Kind = ConditionPredicate> = Partial<
  Record<'standalone' | ZColumnType, Readonly<Record<string, Kind>>>
>;

/** How values are compared, and the form they are given first, whatever is stored. */
export type Comparison<Value> = {
  read(value: unknown): Value;
  tests: Readonly<Record<string, (own: Value, wanted: Value) => boolean>>;
};

const toPredicates = <Test, Check>(tests: Readonly<Record<string, Test>>, toCheck: (test: Test) => Check) =>
  Object.fromEntries(
    Object.entries(tests).map(([name, test]) => [name, { translationKey: name, check: toCheck(test) }]),
  );

/** Predicates on a value of the record. */
export const onProperty = <Value>({ read, tests }: Comparison<Value>) =>
  toPredicates(
    tests,
    (test): ConditionPredicate['check'] =>
      (property, value) =>
        test(read(property.value), read(value?.value)),
  );

/** Predicates on a value of the record's room. */
export const onRoomProperty = <Value>(columnKey: string, { read, tests }: Comparison<Value>) =>
  toPredicates(
    tests,
    (test): MetadataPredicate['check'] =>
      ({ room }, _extra, value) =>
        test(read(room?.record?.properties[columnKey]?.value), read(value?.value)),
  );
