/*
 * Makes the pills of column types whose value can be written as one text. Each type supplies a
 * write function, and makeTextRenderers wraps it into a compact and a full renderer that share the
 * same test for emptiness. A value passes through readText first, then write, and is drawn only if
 * text comes out.
 */
import dayjs from 'dayjs';
import { formatNumber } from 'shared/components/numbers';
import type { ModularRecordValues } from 'shared/core/domain/record/types';
import { type ZColumnType, ZSchemaUtils } from 'shared/core/domain/schema';
import { formatAddress } from 'shared/core/runtime/helpers';
import type { ColorValue } from 'shared/uiKit';
import { CompactTextPillContent, TextPillContent } from './contents';
import type { PillRenderer, PillRendererProps } from './types';

type TextOf<Type extends ZColumnType> = {
  /** An empty text shows nothing. */
  write: (value: ModularRecordValues[Type], props: PillRendererProps<Type>) => string;
  /**
   * Applies to the full form alone.
   */
  numberOfLines?: number;
  /**
   * Applies to the compact form alone, and is asked only once there is text to draw.
   */
  colorOf?: (value: ModularRecordValues[Type], props: PillRendererProps<Type>) => ColorValue | undefined;
};

/** The compact and the full form of a value that is a single text. */
function makeTextRenderers<Type extends ZColumnType>({ write, numberOfLines, colorOf }: TextOf<Type>) {
  // The test is for truthiness, so besides null and undefined the number 0 and an empty string
  // show nothing, and write never has to deal with them.
  const readText = (props: PillRendererProps<Type>) => {
    const value = props.recordProperty?.value as ModularRecordValues[Type] | null | undefined;
    return value ? { value, text: write(value, props) } : undefined;
  };
  const renderCompacted: PillRenderer<Type> = (props) => {
    const found = readText(props);
    // A value that is present can still be written as an empty text, which would leave an icon
    // with nothing beside it.
    if (!found?.text) return null;
    return (
      <CompactTextPillContent
        iconName={ZSchemaUtils.getIcon(props.schemaColumn)}
        textColor={colorOf?.(found.value, props)}
      >
        {found.text}
      </CompactTextPillContent>
    );
  };
  const renderFull: PillRenderer<Type> = (props) => {
    const found = readText(props);
    if (!found?.text) return null;
    const { schemaColumn } = props;
    return (
      <TextPillContent
        iconName={ZSchemaUtils.getIcon(schemaColumn)}
        tooltipTitle={schemaColumn.name}
        numberOfLines={numberOfLines}
      >
        {found.text}
      </TextPillContent>
    );
  };
  // As a constant tuple, the pair keeps its order and types when it is destructured below: compact
  // first, then full.
  return [renderCompacted, renderFull] as const;
}

export const [ShortTextCompactedPillRenderer, ShortTextPillRenderer] = makeTextRenderers<'shortText'>({
  write: (text) => text,
});

export const [LongTextCompactedPillRenderer, LongTextPillRenderer] = makeTextRenderers<'longText'>({
  write: (text) => text,
});

export const [NumberCompactedPillRenderer, NumberPillRenderer] = makeTextRenderers<'number'>({
  // The unit comes from the column: 1200 with the symbol 'kg' reads as 1,200 and kg in British
  // format.
  write: (value, { schemaColumn }) => formatNumber(value, schemaColumn.symbol),
  numberOfLines: 1,
});

export const [CurrencyCompactedPillRenderer, CurrencyPillRenderer] = makeTextRenderers<'currency'>({
  // The currency comes from the context and not from the column: 9.5 with 'GBP' gives '£9.50' in
  // British format.
  write: (value, { extraContext }) => formatNumber(value, extraContext.currencyCode, true),
  numberOfLines: 1,
});

export const [DateCompactedPillRenderer, DatePillRenderer] = makeTextRenderers<'date'>({
  // 'L' is the numeric date in the order of the current locale.
  write: (date) => dayjs(date).format('L'),
  numberOfLines: 1,
  // Compares whole days, so a date of today stays uncoloured even when its hour has passed.
  colorOf: (date, { displayOptions }) =>
    displayOptions?.coloredPastDate && dayjs(date).isBefore(dayjs(), 'day') ? 'ORANGE_BASIC' : undefined,
});

export const [GeolocationCompactedPillRenderer, GeolocationPillRenderer] = makeTextRenderers<'geolocation'>({
  write: (geolocation) => formatAddress(geolocation),
});
