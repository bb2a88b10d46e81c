import { storage } from 'platform/storage';
import { isSame, mergeChanges } from './mergeChanges';

type Fields = Readonly<Record<string, unknown>>;

/** What an entry holds: the fields of a slice, and the version of the slice that wrote them. */
export type StoredState = Fields & { readonly _persist?: { readonly version: number; readonly rehydrated: boolean } };

export const getEntryKey = (key: string) => `persist:${key}`;

/** An entry is an object of JSON texts, written as JSON itself. This makes one member of it, or none without a value. */
function encodeMember(field: string, value: unknown): string | undefined {
  const text = JSON.stringify(value);
  return text === undefined ? undefined : `${JSON.stringify(field)}:${JSON.stringify(text)}`;
}

const joinMembers = (members: readonly (string | undefined)[]) =>
  `{${members.filter((member) => member !== undefined).join(',')}}`;

export const encodeEntry = (state: StoredState) =>
  joinMembers(Object.entries(state).map(([field, value]) => encodeMember(field, value)));

export function decodeEntry(text: string): StoredState {
  const members = Object.entries<string>(JSON.parse(text));
  return Object.fromEntries(members.map(([field, value]) => [field, JSON.parse(value)]));
}

export const readEntry = (key: string) => storage.getItem<string>(getEntryKey(key));

type EntryOptions = {
  key: string;
  version: number;
  /** Which fields of the slice belong into the entry. */
  isStored: (field: string) => boolean;
  /** Fields to which each tab of a browser adds. */
  gathered?: readonly string[];
  /** The entry as it was last read or written here. */
  text: string | undefined;
  /** False for a text that this version can make nothing of. */
  isReadable: boolean;
};

/** Keeps the entry of one slice up to date. */
export class EntryWriter {
  private readonly entryKey: string;
  private readonly mark: string | undefined;
  /** The fields as last encoded: those that have not changed since are not encoded again. */
  private members = new Map<string, { value: unknown; member: string | undefined }>();

  constructor(private readonly options: EntryOptions) {
    this.entryKey = getEntryKey(options.key);
    this.mark = encodeMember('_persist', { version: options.version, rehydrated: true });
  }

  /** What the device has of the slice. */
  get stored(): StoredState {
    const { text, isReadable } = this.options;
    return text !== undefined && isReadable ? decodeEntry(text) : {};
  }

  async write(slice: Fields): Promise<void> {
    const text = this.encode(slice);
    const { text: before, isReadable } = this.options;
    if (text === before) return;
    if (storage.changeItem && isReadable) {
      await storage.changeItem(this.entryKey, (stored) => this.joinOthers(text, stored as string | undefined));
    } else {
      if (!isReadable) await this.putAside();
      await storage.setItem(this.entryKey, text);
    }
    this.options.text = text;
  }

  /** What waits to be sent in one tab, or was begun or chosen there, must not go when another one writes. */
  private joinOthers(text: string, stored: string | undefined): string {
    const { text: before = '{}', gathered = [] } = this.options;
    if (stored === undefined || stored === before) return text;
    const [known, now, others] = [decodeEntry(before), decodeEntry(text), decodeEntry(stored)];
    const merge = (field: string) => {
      if (gathered.includes(field)) return mergeChanges(known[field], now[field], others[field]);
      return isSame(known[field], now[field]) ? others[field] : now[field];
    };
    return encodeEntry(Object.fromEntries(Object.keys({ ...others, ...now }).map((field) => [field, merge(field)])));
  }

  /** An unreadable entry may hold work that was never sent, so it's kept for whoever can recover it. */
  private async putAside(): Promise<void> {
    // Not the text read at the start: a migration may have renewed the entry before it failed.
    const text = await storage.getItem(this.entryKey);
    if (text !== undefined) await storage.setItem(`${this.entryKey}:unreadable`, text);
    this.options.isReadable = true;
  }

  private encode(slice: Fields): string {
    const members: typeof this.members = new Map();
    for (const [field, value] of Object.entries(slice)) {
      if (!this.options.isStored(field)) continue;
      const known = this.members.get(field);
      members.set(field, known && known.value === value ? known : { value, member: encodeMember(field, value) });
    }
    this.members = members;
    return joinMembers([...Array.from(members.values(), ({ member }) => member), this.mark]);
  }
}
