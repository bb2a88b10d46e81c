import type { BackEnd } from '../backEnd';
import type { ChaosPhone } from './person';

/** What somebody wrote on a phone. */
export type Written = {
  readonly id: string;
  readonly senderId: string;
  readonly roomId: string;
  readonly phone: ChaosPhone;
  /** The app may end now without losing it. */
  isSafe: boolean;
  /** Takes its place in the queue when its file is ready, behind what is written meanwhile. */
  readonly hasFile: boolean;
  /** Taken back before the phone knew that it had arrived, so that it may be there or not. */
  isDropped: boolean;
};

/** Oldest first. The last text counts, except after a restart: then it may be any of them. */
type Draft = { readonly typed: readonly { readonly text: string; readonly at: number }[]; readonly isCertain: boolean };
const emptyDraft: Draft = { typed: [{ text: '', at: 0 }], isCertain: true };
/**
 * `phone` chose it last. Nothing is certain after an interruption, or once the user was told that something failed, except
 * for what was settled before.
 */
type Choice = {
  readonly phone: ChaosPhone;
  readonly value: unknown;
  readonly at: number;
  isCertain: boolean;
  isSettled?: boolean;
};
/** A document that somebody put into a folder. It may also be found in the conversation. */
type Filed = { readonly phone: ChaosPhone; readonly name: string; readonly at: number; isCertain: boolean };

/** Names the choice of a message's words. Of all choices, these alone wait for their author on the device. */
export const toCorrection = (messageId: string) => `words ${messageId}`;
export const isCorrection = (name: string) => name.startsWith(toCorrection(''));

/** What somebody types or chooses is on the device after so long, also when many tests share the machine. */
const KEPT_AFTER_MS = 3000;

/** What people did and saw, to be held against what the app and the back end make of it. */
export function createRecords() {
  /** In the order in which it happened. */
  const written: Written[] = [];
  /** Of the newest message that somebody has had before their eyes, by room and user. */
  const seenTimes = new Map<string, number>();
  /** By phone, then by user and room. */
  const drafts = new Map<ChaosPhone, Map<string, Draft>>();
  /** By what was chosen. Two phones may have had a say. */
  const choices = new Map<string, Choice[]>();
  const filed: Filed[] = [];
  /** By the ids that messages have from the start. */
  const removedIds = new Set<string>();
  const forwardedIds = new Set<string>();
  const faults: string[] = [];

  function draftsOn(phone: ChaosPhone) {
    const known = drafts.get(phone) ?? new Map<string, Draft>();
    drafts.set(phone, known);
    return known;
  }
  const isSeen = (roomId: string, userId: string, at: number) => (seenTimes.get(`${roomId}@${userId}`) ?? 0) >= at;

  return {
    written,
    filed,
    removedIds,
    forwardedIds,
    faults,

    see(roomId: string, userId: string, at: number): void {
      if (!isSeen(roomId, userId, at)) seenTimes.set(`${roomId}@${userId}`, at);
    },
    isSeen,

    type(phone: ChaosPhone, key: string, text: string): void {
      const { typed, isCertain } = draftsOn(phone).get(key) ?? emptyDraft;
      draftsOn(phone).set(key, { typed: [...typed, { text, at: Date.now() }], isCertain });
    },
    /** What the field may hold when it comes on screen. */
    getDrafts(phone: ChaosPhone, key: string): string[] {
      const { typed, isCertain } = draftsOn(phone).get(key) ?? emptyDraft;
      return (isCertain ? typed.slice(-1) : typed).map(({ text }) => text);
    },
    findDraft(phone: ChaosPhone, key: string, text: string): void {
      const isKnown = draftsOn(phone).get(key)?.isCertain;
      if (!isKnown) draftsOn(phone).set(key, { typed: [{ text, at: 0 }], isCertain: true });
    },

    choose(phone: ChaosPhone, name: string, value: unknown): Choice {
      const others = (choices.get(name) ?? []).filter((choice) => choice.phone !== phone);
      const choice = { phone, value, at: Date.now(), isCertain: true };
      choices.set(name, [...others, choice]);
      return choice;
    },
    /** What may be chosen now, unless anything may. */
    getChosen(name: string): unknown[] | undefined {
      const chosen = choices.get(name) ?? [];
      return chosen.length > 0 && chosen.every(({ isCertain }) => isCertain)
        ? chosen.map(({ value }) => value)
        : undefined;
    },
    forgetChoices: () => choices.clear(),
    /** They may have been given up, or undone by something else. */
    doubtChoices(isMeant: (phone: ChaosPhone, name: string) => boolean): void {
      for (const [name, chosen] of choices) {
        for (const choice of chosen) if (!choice.isSettled && isMeant(choice.phone, name)) choice.isCertain = false;
      }
    },
    file: (phone: ChaosPhone, name: string) => void filed.push({ phone, name, at: Date.now(), isCertain: true }),
    /** The app ends. What was typed, corrected or filed just before may not be kept. */
    interrupt(phone: ChaosPhone): void {
      const keptUntil = Date.now() - KEPT_AFTER_MS;
      for (const made of [...filed, ...[...choices.values()].flat()]) {
        const isSettled = 'isSettled' in made && made.isSettled;
        if (made.phone === phone && made.at > keptUntil && !isSettled) made.isCertain = false;
      }
      for (const [key, { typed, isCertain }] of draftsOn(phone)) {
        const first = isCertain ? typed.findLastIndex(({ at }) => at <= keptUntil) : 0;
        draftsOn(phone).set(key, { typed: typed.slice(first), isCertain: false });
      }
    },

    /** Only what people have had before their eyes counts as read. */
    async checkReading(backEnd: BackEnd): Promise<void> {
      for (const view of await backEnd.readAll('userRooms')) {
        const { lastReadMessageCreatedAt, lastReadMessageId, roomId, userId } = view as unknown as {
          lastReadMessageCreatedAt?: Date;
          lastReadMessageId: string;
          roomId: string;
          userId: string;
        };
        if (!lastReadMessageCreatedAt || isSeen(roomId, userId, lastReadMessageCreatedAt.getTime())) continue;
        faults.push(`${userId} has never seen ${lastReadMessageId} of ${roomId}, which counts as read`);
      }
    },
  };
}

export type Records = ReturnType<typeof createRecords>;
