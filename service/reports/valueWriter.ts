import type { RawColumn, RawProperty, Stored } from 'shared/core/backend/raw';
import type { ReadableDocuments } from '../documents/typedDocuments';

type Definition = Stored<RawColumn>['definition'];

const formatter = <Options>(
  Format: new (locale?: string, options?: Options) => { format(value: never): string },
  locale: string,
  options: Options,
) => {
  try {
    return new Format(locale, options);
  } catch {
    return undefined;
  }
};

/** Writes values as the people of a pool read them: in its language, its time zone and its currency. */
export function createValueWriter({ collection }: ReadableDocuments, poolId: string) {
  const { language = 'en-GB', timeZone = 'UTC', currencyCode = 'EUR' } = collection('pools').get(poolId)?.fields ?? {};
  // People choose these when they set up their pool. What the platform doesn't know gives way to what it does.
  const locale = formatter(Intl.NumberFormat, language, {}) ? language : 'en-GB';
  const zone = formatter(Intl.DateTimeFormat, locale, { timeZone }) ? timeZone : 'UTC';
  const currency = formatter(Intl.NumberFormat, locale, { style: 'currency', currency: currencyCode })
    ? currencyCode
    : 'EUR';

  const number = new Intl.NumberFormat(locale, { maximumFractionDigits: 10 });
  const money = new Intl.NumberFormat(locale, { style: 'currency', currency });
  const day = new Intl.DateTimeFormat(locale, { dateStyle: 'medium', timeZone: zone });
  const moment = new Intl.DateTimeFormat(locale, { dateStyle: 'medium', timeStyle: 'short', timeZone: zone });
  const nameOf = (userId: string) => collection('users').get(userId)?.fields.username ?? '';

  return {
    locale,
    nameOf,
    writeMoment: (at: Date) => moment.format(at),

    /** The text of a value; that of files is their names. Empty where there is none. */
    write({ columnType, value }: Stored<RawProperty>, definition?: Definition): string {
      if (value === undefined || value === null) return '';
      switch (columnType) {
        case 'attachment':
          return value.map(({ original }) => original.filename).join(', ');
        case 'checkbox':
          return value ? '✓' : '';
        case 'currency':
          return money.format(value);
        case 'date':
          return (definition?.type === 'date' && !definition.displayTime ? day : moment).format(value);
        case 'geolocation':
          return value.address?.description ?? `${value.coords.latitude}, ${value.coords.longitude}`;
        case 'join':
          return value.join(', ');
        case 'number': {
          const symbol = definition?.type === 'number' && definition.symbol;
          return symbol ? `${number.format(value)} ${symbol}` : number.format(value);
        }
        case 'roomProperty':
          return typeof value === 'string' ? value : value.map(nameOf).join(', ');
        case 'select': {
          const options = definition?.type === 'select' ? definition.options : {};
          return value.map((key) => options[key]?.label ?? '').join(', ');
        }
        case 'signature':
          return value.original.filename;
        case 'user':
          return value.map(nameOf).join(', ');
        default:
          return value;
      }
    },
  };
}

export type ValueWriter = ReturnType<typeof createValueWriter>;
