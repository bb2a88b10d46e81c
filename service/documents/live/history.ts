import { splitPath } from '../path';
import type { SearchableStore } from '../store';
import type { Change, ReadAccess } from '../types';

/** What became of each changed document, by collection. */
export type Changes = ReadonlyMap<string, readonly Change[]>;

/** What happened lately: a client that was away for a while is told only that. */
export interface History {
  /** Nothing when it can't tell: too much has happened since, or the time is not of this database. */
  changesSince(time: number): Changes | undefined;
  /** When the rights of a person last changed, or may have: of the time before this process nothing is known. */
  accessChangedAt(userId: string): number;
  /**
   * The time of an answer that tells all until now: after the latest change, before the next one, and after all answers
   * until then. Tabs of a browser share what one of them has heard, and miss what doesn't come later than what they know.
   */
  nextAnswerTime(): string;
  /** To be called after each commit. */
  add(changes: readonly Change[]): void;
}

/** Between two changes there is room for so many answers, a millionth of a millisecond apart. */
const mostAnswers = 999_999;

/** Enough for minutes without a network; beyond that it is as cheap to send everything again. */
const remembered = 2000;

export function createHistory(documents: SearchableStore, access: ReadAccess): History {
  const entries: { readonly time: number; readonly change: Change }[] = [];
  const accessChanges = new Map<string, number>();
  let everyonesAccessChangedAt = documents.unchangedSince;
  let coveredSince = documents.unchangedSince;
  let latestAnswer = { changedAt: 0, number: 0 };
  /** Most listeners are up to date and ask for the same. */
  let answer: { readonly since: number; readonly until: number; readonly changes: Changes } | undefined;

  return {
    changesSince(since) {
      const until = documents.changedAt;
      if (!(since >= coveredSince && since <= until)) return undefined;
      if (answer?.since !== since || answer.until !== until) {
        const first = entries.findLastIndex(({ time }) => time <= since) + 1;
        answer = { since, until, changes: summarize(entries.slice(first).map(({ change }) => change)) };
      }
      return answer.changes;
    },

    accessChangedAt: (userId) => Math.max(everyonesAccessChangedAt, accessChanges.get(userId) ?? 0),

    nextAnswerTime() {
      const { changedAt } = documents;
      const earlier = latestAnswer.changedAt === changedAt ? latestAnswer.number : 0;
      latestAnswer = { changedAt, number: Math.min(earlier + 1, mostAnswers) };
      return new Date(changedAt).toISOString().replace('Z', `${String(latestAnswer.number).padStart(6, '0')}Z`);
    },

    add(changes) {
      const time = documents.changedAt;
      for (const change of changes) entries.push({ time, change });
      for (const change of changes) {
        const affected = access.whoseAccessChanged(change);
        if (affected === 'everyone') everyonesAccessChangedAt = time;
        else for (const userId of affected) accessChanges.set(userId, time);
      }
      if (entries.length < 2 * remembered) return;
      coveredSince = entries.splice(0, entries.length - remembered).at(-1)?.time ?? time;
    },
  };
}

function summarize(changes: readonly Change[]): Changes {
  const collections = new Map<string, Map<string, Change>>();
  for (const change of changes) {
    const { collection } = splitPath(change.path);
    const documents = collections.get(collection) ?? new Map<string, Change>();
    collections.set(collection, documents);
    const earlier = documents.get(change.path);
    documents.set(change.path, earlier ? { ...change, before: earlier.before } : change);
  }
  return new Map([...collections].map(([collection, documents]) => [collection, [...documents.values()]]));
}
