import type { Position, PreparedQuery } from '../query';
import type { SearchableStore } from '../store';
import type { Change, StoredDocument } from '../types';
import { sliceMs } from './rounds';

/** What the client has to be told: documents that came in or changed, and the paths of those that are out now. */
export type Difference = { readonly entered: readonly StoredDocument[]; readonly left: readonly string[] };

/** One live query, with the documents that its client holds. */
export interface LiveTarget {
  readonly collection: string;
  /** How many documents the client holds. */
  readonly size: number;
  /** Takes the client for one that holds what there was before these changes. To be called once all is read. */
  recall(changes: readonly Change[]): void;
  /**
   * Asks the database for the first time, or for more of it: thousands of documents take many turns. What has changed
   * since the first of them is for `apply`.
   */
  read(isForRecall: boolean): { readonly found: readonly StoredDocument[]; readonly isComplete: boolean };
  /** Follows changes made after `since`. */
  apply(changes: readonly Change[], since: number): Difference;
  /** Asks the database anew, where the changes alone don't tell. Nothing while there is more to read in another turn. */
  refresh(since: number): Difference | undefined;
}

const noDifference: Difference = { entered: [], left: [] };

const nowhere: Position = [];

export function createLiveTarget(
  query: PreparedQuery,
  documents: SearchableStore,
  isReadable: (document: StoredDocument) => boolean,
): LiveTarget {
  const { collection, limit } = query;
  /** The places of the held documents, by path. Without a limit nobody asks for them. */
  let held = new Map<string, Position>();

  const placeOf = (document: StoredDocument) => (limit === undefined ? nowhere : query.positionOf(document));
  const placesOf = (found: readonly StoredDocument[]) =>
    new Map(found.map((document) => [document.path, placeOf(document)]));
  const inOrder = (places: ReadonlyMap<string, Position>) =>
    [...places].sort(([, left], [, right]) => query.compare(left, right));
  const belongs = (document: StoredDocument | undefined): document is StoredDocument =>
    document !== undefined && query.matches(document) && isReadable(document);

  /** Without a limit there may be thousands. One that changes meanwhile may come twice. */
  const startReading = () => ({ parts: documents.scan(query, isReadable), found: new Map<string, StoredDocument>() });
  let reading = startReading();

  /** As much as a turn has time for. Answers whether that was all. */
  function readMore(): boolean {
    const end = performance.now() + sliceMs;
    while (performance.now() < end) {
      const { done, value = [] } = reading.parts.next();
      for (const document of value) reading.found.set(document.path, document);
      if (done) return true;
    }
    return false;
  }

  function replaceHeld(found: readonly StoredDocument[], since: number): Difference {
    const before = held;
    held = placesOf(found);
    return {
      entered: found.filter(({ path, updateTime }) => !before.has(path) || updateTime.getTime() > since),
      left: [...before.keys()].filter((path) => !held.has(path)),
    };
  }
  const searchAnew = (since: number) => replaceHeld(documents.search(query, isReadable), since);

  return {
    collection,
    get size() {
      return held.size;
    },

    refresh(since) {
      if (limit !== undefined) return searchAnew(since);
      if (!readMore()) return undefined;
      const { found } = reading;
      reading = startReading();
      return replaceHeld([...found.values()], since);
    },

    read(isForRecall) {
      if (limit !== undefined) return { found: isForRecall ? [] : searchAnew(0).entered, isComplete: true };
      const isComplete = readMore();
      const found = [...reading.found.values()];
      for (const { path } of found) held.set(path, nowhere);
      reading.found.clear();
      if (isComplete) reading = startReading();
      return { found, isComplete };
    },

    recall(changes) {
      if (limit !== undefined)
        held = placesOf(documents.search({ ...query, limit: limit + changes.length }, isReadable));
      for (const { path, before } of changes) {
        if (belongs(before)) held.set(path, placeOf(before));
        else held.delete(path);
      }
      if (limit !== undefined) held = new Map(inOrder(held).slice(0, limit));
    },

    apply(changes, since) {
      // Hardly any change concerns a given target, so this comes before all that costs more.
      const concerned = changes.filter(({ path, after }) => held.has(path) || belongs(after));
      if (concerned.length === 0) return noDifference;
      const next = limit === undefined ? held : new Map(held);
      const entered = new Map<string, StoredDocument>();
      const left: string[] = [];
      for (const { path, after } of concerned) {
        if (belongs(after)) {
          next.set(path, placeOf(after));
          entered.set(path, after);
        } else {
          next.delete(path);
          left.push(path);
        }
      }
      if (limit !== undefined) {
        const last = held.size === limit ? inOrder(held).at(-1)?.[1] : undefined;
        const ranked = inOrder(next);
        const lastNow = ranked[limit - 1]?.[1];
        // What stood beyond the limit is not known here, and moves up when the end moves back.
        if (last && !(lastNow && query.compare(lastNow, last) <= 0)) return searchAnew(since);
        for (const [path] of ranked.slice(limit)) {
          next.delete(path);
          entered.delete(path);
          if (held.has(path)) left.push(path);
        }
        held = next;
      }
      return { entered: [...entered.values()], left };
    },
  };
}
