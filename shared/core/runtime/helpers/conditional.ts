/** Parts of a list or a record that are only there under a condition. */
export const conditionalArray = <Item>(items: readonly Item[], condition: boolean): readonly Item[] =>
  condition ? items : [];

export const conditionalObject = <Members extends object>(members: Members, condition: boolean): Partial<Members> =>
  condition ? members : {};

export const conditionalEntry = <Value>(value: Value, condition: boolean): Value | undefined =>
  condition ? value : undefined;
