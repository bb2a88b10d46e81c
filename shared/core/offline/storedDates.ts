import { isRecord } from './plainData';

/** Storage gives dates back as texts. In a queue they are marked, since an operation expects what was dispatched. */
const MARK = '$date';

function convert(value: unknown, convertPart: (part: unknown) => unknown): unknown {
  const converted = convertPart(value);
  if (converted !== value) return converted;
  if (Array.isArray(value)) return value.map((item) => convert(item, convertPart));
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, convert(member, convertPart)]));
}

const markDate = (part: unknown) => (part instanceof Date ? { [MARK]: part.getTime() } : part);

const restoreDate = (part: unknown) => (isRecord(part) && typeof part[MARK] === 'number' ? new Date(part[MARK]) : part);

export const markDates = <Value>(value: Value) => convert(value, markDate) as Value;

export const restoreDates = <Value>(value: Value) => convert(value, restoreDate) as Value;
