import { Timestamp } from 'firebase/firestore';

/** What the library tells documents by when it compares them with the server's: any version of the server's is newer. */
const oldestVersion = '1970-01-01T00:00:01Z';

function encodeFields(fields: object): object {
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, encodeValue(value)]));
}

function encodeValue(value: unknown): object {
  if (value === null) return { nullValue: null };
  if (typeof value === 'string') return { stringValue: value };
  if (typeof value === 'boolean') return { booleanValue: value };
  if (typeof value === 'number') {
    // JSON has no infinite numbers.
    return Number.isSafeInteger(value) ? { integerValue: value } : { doubleValue: String(value) };
  }
  if (value instanceof Timestamp) return { timestampValue: { seconds: value.seconds, nanos: value.nanoseconds } };
  if (Array.isArray(value)) return { arrayValue: { values: value.map(encodeValue) } };
  // The library has more types, such as references, of which the app reads none.
  const isPlain = Object.getPrototypeOf(Object.getPrototypeOf(value)) === null;
  return isPlain ? { mapValue: { fields: encodeFields(value as object) } } : { nullValue: null };
}

export const encodeDocument = (data: object): string => JSON.stringify(encodeFields(data));

const encoder = new TextEncoder();

/** Each element comes after its length in bytes. */
function toElement(content: object): string {
  const text = JSON.stringify(content);
  return `${encoder.encode(text).length}${text}`;
}

/** Documents in the form in which the library takes such as it did not ask for. `root` is the name of the database. */
export function createBundle(root: string, documents: readonly { path: string; content: string }[]): string {
  const elements = documents.flatMap(({ path, content }) => {
    const name = `${root}/documents/${path}`;
    const document = { name, createTime: oldestVersion, updateTime: oldestVersion, fields: JSON.parse(content) };
    return [{ documentMetadata: { name, readTime: oldestVersion, exists: true } }, { document }];
  });
  const body = elements.map(toElement).join('');
  const metadata = {
    id: 'kept',
    createTime: oldestVersion,
    version: 1,
    totalDocuments: documents.length,
    totalBytes: encoder.encode(body).length,
  };
  return toElement({ metadata }) + body;
}
