import type { ReactNode } from 'react';
import type { SchemaColumn, ZColumnType } from 'shared/core/domain/schema';
import {
  CheckboxCompactedPillRenderer,
  CheckboxPillRenderer,
  SelectCompactedPillRenderer,
  SelectPillRenderer,
  UserCompactedPillRenderer,
  UserPillRenderer,
} from './choiceRenderers';
import {
  CurrencyCompactedPillRenderer,
  CurrencyPillRenderer,
  DateCompactedPillRenderer,
  DatePillRenderer,
  GeolocationCompactedPillRenderer,
  GeolocationPillRenderer,
  LongTextCompactedPillRenderer,
  LongTextPillRenderer,
  NumberCompactedPillRenderer,
  NumberPillRenderer,
  ShortTextCompactedPillRenderer,
  ShortTextPillRenderer,
} from './textRenderers';
import type { PillRenderer, PillRendererProps } from './types';

/** The entry under that key, whatever the table's keys are. */
export const getFactoryElement = <Element,>(
  table: Readonly<Record<string, Element>>,
  key: string,
): Element | undefined => (Object.hasOwn(table, key) ? table[key] : undefined);

/** By column type. Each takes the values of its own type alone. */
type Renderers = Readonly<Record<string, (props: never) => ReactNode>>;

const compactRenderers: Renderers = {
  checkbox: CheckboxCompactedPillRenderer,
  currency: CurrencyCompactedPillRenderer,
  date: DateCompactedPillRenderer,
  geolocation: GeolocationCompactedPillRenderer,
  longText: LongTextCompactedPillRenderer,
  number: NumberCompactedPillRenderer,
  selectMultiple: SelectCompactedPillRenderer,
  selectSingle: SelectCompactedPillRenderer,
  shortText: ShortTextCompactedPillRenderer,
  user: UserCompactedPillRenderer,
};

const fullRenderers: Renderers = {
  checkbox: CheckboxPillRenderer,
  currency: CurrencyPillRenderer,
  date: DatePillRenderer,
  geolocation: GeolocationPillRenderer,
  longText: LongTextPillRenderer,
  number: NumberPillRenderer,
  selectMultiple: SelectPillRenderer,
  selectSingle: SelectPillRenderer,
  shortText: ShortTextPillRenderer,
  user: UserPillRenderer,
};

export const getPillRendererFactory = (compact: boolean) => (compact ? compactRenderers : fullRenderers);

/** Attachments, signatures and what the back end fills in by itself don't fit into a pill. */
export const isValidSchemaColumnForPills = ({ type }: SchemaColumn): boolean => Object.hasOwn(compactRenderers, type);

type PillContent = Omit<PillRendererProps<ZColumnType>, 'recordProperty'> & {
  property?: PillRendererProps<ZColumnType>['recordProperty'];
};

/** Nothing where there is no value to show: the caller then needs no room for it. */
export function getPillForColumn(compact: boolean, { property, ...props }: PillContent): ReactNode {
  const render = getFactoryElement(getPillRendererFactory(compact), props.schemaColumn.type) as
    | PillRenderer
    | undefined;
  return render?.({ ...props, recordProperty: property });
}
