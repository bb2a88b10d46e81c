import { most } from '../../limits/figures';
import { InvalidInput } from '../invalidInput';
import type { PreparedQuery } from '../query';
import type { SearchableStore } from '../store';
import type { ReadAccess, Reader, StoredDocument } from '../types';
import { encodeFields } from '../wireValue';
import type { History } from './history';
import { type Known, type Request, readTarget, type Target, writeToken } from './request';
import { sliceMs } from './rounds';
import { createLiveTarget, type Difference, type LiveTarget } from './target';

/** A message to the client, in the words of its SDK. */
export type Message = object;

/** All that one client listens to. A completed update takes all targets to the same moment. */
export interface Session {
  /**
   * While there is more to update, a request has to wait. But whoever leaves a long list that is still on its way doesn't
   * sit it out.
   */
  isReadyFor(request: Request): boolean;
  answer(request: Request): Message[];
  /**
   * Has to follow, once for requests that came together. A client that returns asks anew for all that it knows, and would
   * store each completed answer by itself.
   */
  completeAnswers(): Message[];
  /** More of what it has begun to listen to, then what changed since the client was last told, or a part of it. */
  update(): Message[];
  /** There is more to update. */
  readonly isBehind: boolean;
  /** Lets the client resume from the present, if it would resume from earlier. */
  confirm(): Message[];
}

export type Sources = { readonly documents: SearchableStore; readonly access: ReadAccess; readonly history: History };

const refusals = {
  forbidden: { code: 7, message: 'Clients may not listen to this collection' },
  tooWide: { code: 7, message: 'A filter has to say which documents of this collection are meant' },
  exhausted: { code: 8, message: 'The client listens to too much' },
  unauthenticated: { code: 16, message: 'Only who is signed in may listen' },
};

const targetChange = (targetChangeType: string, targetIds: readonly number[], more?: object): Message => ({
  targetChange: { targetChangeType, targetIds, ...more },
});

type TargetDifference = [targetId: number, difference: Difference];

/** The database is asked anew for each target, for some of them in each turn. */
type Renewal = {
  readonly startedAt: number;
  /** The client has whatever hasn't changed since. */
  readonly knownUntil: number;
  readonly left: [targetId: number, target: LiveTarget][];
  readonly found: TargetDifference[];
};

/** A target of which not all documents are read yet: some of them are in each turn. */
type Opening = {
  readonly id: number;
  readonly query: PreparedQuery;
  readonly target: LiveTarget;
  /** Of a client that returns. */
  readonly known?: Known;
};

/** Without a reader every target is refused. */
export function createSession({ documents, access, history }: Sources, reader: Reader | undefined): Session {
  const targets = new Map<number, LiveTarget>();
  let root = '';
  let toldUntil = documents.changedAt;
  /** Nothing while answers wait to be completed. */
  let confirmedUntil: number | undefined = toldUntil;

  let outlook = reader && access.outlookOf(reader);
  let renewal: Renewal | undefined;
  let opening: Opening | undefined;

  const isReadable = (document: StoredDocument) => reader !== undefined && access.mayRead(reader, document);
  /** Nobody finds out by a filter what they aren't shown. */
  const isFoundBy = (query: PreparedQuery) => (document: StoredDocument) => {
    if (!reader || !access.mayRead(reader, document)) return false;
    const view = access.viewOf(reader, document);
    return view === document || query.matches(view);
  };
  const accessChangedAt = () => (reader ? history.accessChangedAt(reader.userId) : toldUntil);

  /** Nothing when the changes alone don't tell. */
  function findChanges(since: number): TargetDifference[] | undefined {
    const changes = accessChangedAt() > since ? undefined : history.changesSince(since);
    return (
      changes &&
      [...targets].flatMap(([id, target]): TargetDifference[] => {
        const changesHere = changes.get(target.collection);
        return changesHere ? [[id, target.apply(changesHere, since)]] : [];
      })
    );
  }

  function startRenewal(since: number): Renewal {
    const outlookBefore = outlook;
    outlook = reader && access.outlookOf(reader);
    const knownUntil = outlook === outlookBefore ? since : 0;
    return { startedAt: documents.changedAt, knownUntil, left: [...targets], found: [] };
  }

  function renew({ startedAt, knownUntil, left, found }: Renewal): Message[] {
    const end = performance.now() + sliceMs;
    for (const [id, target] of left.splice(0)) {
      const difference = performance.now() < end && target.refresh(knownUntil);
      if (difference) found.push([id, difference]);
      else left.push([id, target]);
    }
    if (left.length > 0) return [];
    // They were asked one after the other, and more may have changed since the first.
    const later = findChanges(startedAt);
    toldUntil = later ? documents.changedAt : startedAt;
    renewal = undefined;
    if (later) return conclude([...describe(found), ...describe(later)]);
    // Access has changed again: what was found may not be told any more, and is looked at once more.
    renewal = { ...startRenewal(startedAt), knownUntil: 0 };
    return describe(found.map(([id, { left }]) => [id, { entered: [], left }]));
  }

  /** Of a client that knows its target, the documents are read too, but only what it has missed is told. */
  function open(id: number, query: PreparedQuery, known?: Known): Message[] {
    opening = { id, query, known, target: createLiveTarget(query, documents, isFoundBy(query)) };
    return openMore(opening);
  }

  const openAnew = (id: number, query: PreparedQuery) => [targetChange('RESET', [id]), ...open(id, query)];

  /**
   * Nothing is completed before the client has the last of them, and what has changed since the first: it would take
   * those that it has for all.
   */
  function openMore({ id, query, known, target }: Opening): Message[] {
    const { found, isComplete } = target.read(known !== undefined);
    if (known && !isComplete) return [];
    const difference = known ? recall(target, known) : { entered: found, left: [] };
    if (!difference) return openAnew(id, query);
    const messages = describe([[id, difference]]);
    if (!isComplete) return messages;
    opening = undefined;
    targets.set(id, target);
    confirmedUntil = undefined;
    return [...messages, targetChange('CURRENT', [id], { resumeToken: writeToken(toldUntil) })];
  }

  /** Nothing when it can't be told any more. */
  const findMissed = (time: number) => (accessChangedAt() > time ? undefined : history.changesSince(time));

  /** What has changed for a returning client, if it holds what it should. */
  function recall(target: LiveTarget, { time, count }: Known): Difference | undefined {
    const missed = findMissed(time);
    if (!missed) return undefined;
    const changes = missed.get(target.collection) ?? [];
    target.recall(changes);
    return count === undefined || count === target.size ? target.apply(changes, time) : undefined;
  }

  function goOn(): Message[] {
    if (opening) return openMore(opening);
    if (renewal) return renew(renewal);
    const since = toldUntil;
    if (documents.changedAt === since) return [];
    const differences = findChanges(since);
    if (!differences) {
      renewal = startRenewal(since);
      return renew(renewal);
    }
    toldUntil = documents.changedAt;
    return conclude(describe(differences));
  }

  const isBehind = () => opening !== undefined || renewal !== undefined || documents.changedAt !== toldUntil;

  const completeAnswers = () => (confirmedUntil === undefined && !isBehind() ? [complete()] : []);

  function listen(id: number, { query, known }: Target): Message[] {
    const added = targetChange('ADD', [id]);
    if (!known) return [added, ...open(id, query), ...completeAnswers()];
    return [added, ...(findMissed(known.time) ? open(id, query, known) : openAnew(id, query))];
  }

  /** What the client was told so far becomes visible there once this arrives. */
  function complete(): Message {
    confirmedUntil = toldUntil;
    return targetChange('NO_CHANGE', [], { readTime: history.nextAnswerTime(), resumeToken: writeToken(toldUntil) });
  }

  const conclude = (messages: Message[]) => (messages.length > 0 ? [...messages, complete()] : []);

  /** Each document is told once, with all the targets that it enters or leaves. */
  function describe(differences: Iterable<readonly [number, Difference]>): Message[] {
    const moves = new Map<string, { document?: StoredDocument; targetIds: number[]; removedTargetIds: number[] }>();
    const moveOf = (path: string) => {
      const move = moves.get(path) ?? { targetIds: [], removedTargetIds: [] };
      moves.set(path, move);
      return move;
    };
    for (const [id, { entered, left }] of differences) {
      for (const document of entered) {
        const move = moveOf(document.path);
        move.document = document;
        move.targetIds.push(id);
      }
      for (const path of left) moveOf(path).removedTargetIds.push(id);
    }
    return [...moves].map(([path, { document = documents.get(path), targetIds, removedTargetIds }]) => {
      const name = `${root}/${path}`;
      if (document && isReadable(document)) {
        return { documentChange: { document: toWire(name, document), targetIds, removedTargetIds } };
      }
      return { documentDelete: { document: name, removedTargetIds, readTime: toText(toldUntil) } };
    });
  }

  /**
   * A client holds a document that it may not read for deleted at that time. Once it is let in, it would ignore one that
   * is older.
   */
  function toWire(name: string, document: StoredDocument) {
    const { fields, createTime, updateTime } = reader ? access.viewOf(reader, document) : document;
    const time = Math.max(updateTime.getTime(), accessChangedAt());
    return { name, fields: encodeFields(fields), createTime: createTime.toISOString(), updateTime: toText(time) };
  }

  function hasEnough(): boolean {
    const held = [...targets.values()].reduce((count, { size }) => count + size, 0);
    return targets.size >= most.targets || held > most.heldDocuments;
  }

  function answer(request: Request): Message[] {
    const { targetId } = request;
    if (request.kind === 'forget') {
      if (opening?.id === targetId) opening = undefined;
      targets.delete(targetId);
      return [targetChange('REMOVE', [targetId])];
    }
    const refuse = (cause: object) => [targetChange('REMOVE', [targetId], { cause })];
    if (!reader) return refuse(refusals.unauthenticated);
    let target: Target;
    try {
      target = readTarget(request.target, request.root);
    } catch (error) {
      if (!(error instanceof InvalidInput)) throw error;
      return refuse({ code: 3, message: error.message });
    }
    const { query } = target;
    if (!access.mayListen(query.collection)) return refuse(refusals.forbidden);
    if (!access.mayListenToAll(query.collection) && !documents.isNarrow(query)) return refuse(refusals.tooWide);
    if (hasEnough()) return refuse(refusals.exhausted);
    root = request.root;
    return listen(targetId, target);
  }

  return {
    isReadyFor: ({ kind }) => !isBehind() || (kind === 'forget' && opening !== undefined),
    answer,
    completeAnswers,
    update: () => [...goOn(), ...completeAnswers()],
    get isBehind() {
      return isBehind();
    },
    confirm: () => (confirmedUntil === toldUntil || isBehind() ? [] : [complete()]),
  };
}

const toText = (time: number) => new Date(time).toISOString();
