import type { RawAttachment, RawColumn, RawProperty, Stored } from 'shared/core/backend/raw';
import { poolMemberId, type ReadableDocuments } from '../documents/typedDocuments';
import { type Language, readLanguage } from '../language';
import { describePlace, writeText, writeWordsOrKind } from '../projections/messages';
import type { Cell } from './types';

const CHECKED: Record<Language, readonly [checked: string, unchecked: string]> = {
  en: ['Yes', 'No'],
  fr: ['Oui', 'Non'],
  it: ['Sì', 'No'],
  de: ['Ja', 'Nein'],
  es: ['Sí', 'No'],
};

/** What the app calls the photos, films and recordings that are made in it. */
const RANDOM_NAME = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}\./i;

/** Without what breaks a file of an office program: some keyboards and copied texts bring invisible characters. */
export const toPrintable = (text: string): string =>
  text.replace(/\r\n?/g, '\n').replace(/[^\P{Cc}\n\t]|\p{Cs}|[\ufffe\uffff]/gu, '');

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
export function createValueWriter(documents: ReadableDocuments, poolId: string) {
  const { collection } = documents;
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
  const clock = new Intl.DateTimeFormat('en-GB', { timeZone: zone, dateStyle: 'short', timeStyle: 'medium' });
  const sign = money.formatToParts(0).find(({ type }) => type === 'currency')?.value ?? currency;
  const [checked, unchecked] = CHECKED[readLanguage(locale)];
  const nameOf = (userId: string) => collection('users').get(userId)?.fields.username ?? '';
  /** Anybody can be chosen by their id. Only those who are or were in the pool have a name in it. */
  const writeMembers = (userIds: readonly string[]) =>
    userIds
      .filter((userId) => collection('poolMemberPreview-1n').get(poolMemberId(poolId, userId)))
      .map(nameOf)
      .join(', ');

  /** Spreadsheets know no time zones: what a clock on the wall of the pool's place showed. */
  function toWallClock(at: Date): Date {
    const [day, month, year, hour, minute, second] = clock.format(at).match(/\d+/g)?.map(Number) ?? [];
    return new Date(Date.UTC(year ?? 0, (month ?? 1) - 1, day, hour, minute, second));
  }

  const hasTime = (definition?: Definition) => definition?.type !== 'date' || definition.displayTime === true;
  const quote = (unit: string) => `" ${unit.replaceAll('"', '')}"`;

  const writer = {
    locale,
    nameOf,
    writeMoment: (at: Date) => moment.format(at),

    /** A random number tells nobody anything. A recording never has another name. */
    nameFile({ type, original: { filename } }: Stored<RawAttachment>): string {
      const isUnnamed = type === 'audio' || (type !== 'document' && RANDOM_NAME.test(filename));
      return isUnnamed ? writeWordsOrKind(documents, poolId, type, []) : filename;
    },

    /** What somebody wrote below a photo, or said into a recording. */
    writeWords(attachment: Stored<RawAttachment>): string {
      if (attachment.type === 'document') return '';
      const words = attachment.type === 'audio' ? attachment.transcription : attachment.caption;
      return writeText(documents, poolId, words ?? []);
    },

    /** The text of a value; that of files is their names. Empty where there is none. */
    write({ columnType, value }: Stored<RawProperty>, definition?: Definition): string {
      if (value === undefined || value === null) return '';
      switch (columnType) {
        case 'attachment':
          return value.map(writer.nameFile).join(', ');
        case 'checkbox':
          return value ? checked : unchecked;
        case 'currency':
          return money.format(value);
        case 'date':
          return (hasTime(definition) ? moment : day).format(value);
        case 'geolocation':
          return describePlace(value);
        case 'join':
          return value.join(', ');
        case 'number': {
          const symbol = definition?.type === 'number' && definition.symbol;
          return symbol ? `${number.format(value)} ${symbol}` : number.format(value);
        }
        case 'roomProperty':
          return typeof value === 'string' ? value : writeMembers(value);
        case 'select': {
          const options = definition?.type === 'select' ? definition.options : {};
          // The office may have taken a choice off the list since.
          return value.flatMap((key) => options[key]?.label ?? []).join(', ');
        }
        case 'signature':
          return value.original.filename;
        case 'user':
          return writeMembers(value);
        default:
          return value;
      }
    },

    toCell(property: Stored<RawProperty>, definition?: Definition): Cell {
      const text = toPrintable(writer.write(property, definition));
      const { columnType, value } = property;
      if (value === undefined || value === null) return { text };
      if (columnType === 'currency') return { text, value, format: `#,##0.00${quote(sign)}` };
      if (columnType === 'number') {
        const symbol = definition?.type === 'number' && definition.symbol;
        return { text, value, format: symbol ? `General${quote(symbol)}` : undefined };
      }
      if (columnType !== 'date') return { text };
      const format = hasTime(definition) ? 'yyyy-mm-dd hh:mm' : 'yyyy-mm-dd';
      return { text, value: toWallClock(value), format };
    },
  };
  return writer;
}

export type ValueWriter = ReturnType<typeof createValueWriter>;
