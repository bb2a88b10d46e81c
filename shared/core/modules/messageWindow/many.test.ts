/*
 * Plays random sequences of writing, deleting, scrolling, jumping and late answers against a
 * simulated room, and checks that the reader's window has no gap. `openRoom` holds the true room
 * next to the reducer state that the reader fills; requests wait in `underway` until a step
 * settles one of them. The clock moves only when a message is written, and all chance comes from
 * one seeded generator, so a seed repeats its run. After each live result the anchor's chain is
 * compared with the room, and at the end the window must have grown to all that can be shown.
 */
import type { Message } from '../../domain/message';
import { sortMessages } from '../message/order';
import { byId, makeMessage } from '../message/testMessages';
import { MessageDataStateActions } from '../messageData/actions';
import { messageDataReducer } from '../messageData/state';
import { createBidirectional, findAnchor } from './bidirectional';
import { appendNewMessagesToLinkedList, type LiveMessages } from './fragments';
import { CursorState, LinkedListHelpers, type MessageLinkedList } from './linkedList';

/** SEED=… repeats the run of that name. */
const seeds = process.env.SEED
  ? [Number(process.env.SEED)]
  : Array.from({ length: 5000 }, () => Math.floor(Math.random() * 2 ** 31));

/** Numbers that only depend on the seed. */
function createRandom(seed: number) {
  let state = seed;
  return (below: number) => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    // `>>> 0` makes the number unsigned, so the quotient stays below 1 and the result runs from 0
    // to `below - 1`. With 0 it gives 0, which picks nothing from an empty array.
    return Math.floor((((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32) * below);
  };
}

const PAGE = 4;
/** What takes longer to read has failed. From so long before the newest message on, changes are listened to. */
const OVERLAP = 10;

/** The room as the database orders it, and a reader whose every request takes its own time. */
function openRoom(random: (below: number) => number) {
  /** The truth. One message in five is of a kind that this version doesn't know. */
  let room: Message[] = [];
  const unknownIds = new Set<string>();
  let time = 1;
  let state = messageDataReducer(undefined, { type: 'start' });
  let live: LiveMessages | undefined;
  let since: Date | undefined;
  const heardIds = new Set<string>();
  const underway: (() => void)[] = [];
  let anchorId: string | undefined;

  const isShown = ({ id }: Message) => !unknownIds.has(id);
  // The value is worked out when the request is made but handed over only when `arrive` picks it,
  // so it may be outdated by then. It fails once the clock has moved on by `OVERLAP`, and
  // otherwise one time in eight.
  function arriveLater<Value>(value: Value) {
    const readAt = time;
    return new Promise<Value>((resolve, reject) =>
      underway.push(() =>
        time - readAt >= OVERLAP || random(8) === 0 ? reject(new Error('too late')) : resolve(value),
      ),
    );
  }
  const getList = () => state.linkedLists.site ?? new Map();
  const getStored = () => state.messages.site ?? {};
  function keep(messages: readonly Message[]) {
    const payload = { roomId: 'site', messages: byId(...messages), messageDocs: {}, shouldActAsNewMessage: false };
    state = messageDataReducer(state, MessageDataStateActions.addMessages(payload));
  }
  function storeLinkedList(linkedList: MessageLinkedList, deletedIds?: readonly string[]) {
    // Listening starts with the first list that is stored. A page that still arrives was read less
    // than `OVERLAP` ago, so whatever was written since then is later than `since` and will be
    // heard. In an empty room `since` stays undefined, and everything counts as recent.
    if (getList().size === 0) {
      const newestAt = room.at(-1)?.createdAt;
      since = newestAt && new Date(newestAt.getTime() - OVERLAP);
    }
    const payload = { roomId: 'site', linkedList, deletedIds };
    state = messageDataReducer(state, MessageDataStateActions.addLinkedList(payload));
  }
  // Runs after every stored page as well, since a page may be what first reaches the newest end;
  // until then the live messages can't be attached.
  function extend() {
    if (live) storeLinkedList(appendNewMessagesToLinkedList(getList(), getStored(), live), live.deletedIds);
  }

  /** As the loader reads: on through unknown kinds until there is something to show, or no more. */
  function readPage(from: readonly Message[]) {
    let count = PAGE;
    // With six messages left, all of unknown kinds, the count goes from 4 to 8: nothing to show,
    // and the end is reached. Exactly four left don't count as the end yet, as 4 is not less than
    // 4.
    while (count < from.length && !from.slice(0, count).some(isShown)) count += PAGE;
    return { items: from.slice(0, count).filter(isShown), end: from.length < count };
  }
  const before = (id: string) => {
    const older = room.slice(0, place(id)).reverse();
    const { items, end } = readPage(older);
    return { items: items.reverse(), end };
  };
  const after = (id: string) => readPage(room.slice(place(id, true)));
  /** Where the message is, or was before it was deleted. */
  function place(id: string, isAfter = false) {
    // Counts the messages that sort up to the cursor, the cursor included if it still exists. In
    // a, b, c, d the place of c is 2, or 3 for what comes after it; once c is deleted both are 2.
    // The stored copy is asked first because the room may have lost the message.
    const cursor = getStored()[id] ?? room.find((message) => message.id === id);
    const at = room.filter((message) => cursor && sortMessages(byId(message, cursor))[0] === message).length;
    return isAfter || !room.some((message) => message.id === id) ? at : at - 1;
  }

  const reader = createBidirectional<Message>({
    pageSize: PAGE,
    edgeThreshold: 100,
    getIdFromItem: ({ id }) => id,
    getLinkedList: getList,
    storeLinkedList(fragment) {
      storeLinkedList(fragment);
      extend();
    },
    async fetchBeforeId(id) {
      // `before(id)` is evaluated before the wait, so the page shows the room as it was when
      // asked. The messages are kept before the page is returned, so that they are there when the
      // list comes to name them.
      const page = await arriveLater(before(id));
      keep(page.items);
      return page;
    },
    async fetchAfterId(id) {
      const page = await arriveLater(after(id));
      keep(page.items);
      return page;
    },
    async fetchAroundId(id) {
      const item = room.find((message) => message.id === id);
      // Both sides are read at the same moment, so nothing can be written between them.
      const found = item && { before: before(id), item, after: after(id) };
      if (!(await arriveLater(found)) || !found) return undefined;
      keep([...found.before.items, found.item, ...found.after.items]);
      const ends = { before: found.before.end, after: found.after.end };
      return { before: found.before.items, item: found.item, after: found.after.items, ends };
    },
    async fetchLast() {
      // Newest first, so that a page counts back from the end of the room; the items are turned
      // round only when they are returned.
      const { items, end } = readPage([...room].reverse());
      await arriveLater(undefined);
      keep(items);
      return { items: items.reverse(), end };
    },
    onAnchorChange(id) {
      anchorId = id;
    },
    scrollToDataId: async () => {},
  });

  const steps = {
    write() {
      // The clock may stand still, so several messages can share a time, and the random start of
      // the id doesn't tell which was written first.
      time += random(3);
      const message = makeMessage({ id: `${random(1000)}-${room.length}-${time}`, createdAt: new Date(time) });
      if (random(5) === 0) unknownIds.add(message.id);
      room = sortMessages(byId(...room, message));
    },
    deleteNew() {
      // Limited to what the live query covers, since nothing would tell the reader that an older
      // message is gone. Before the first live result nothing is deleted.
      const recent = room.filter(({ createdAt }) => live?.since && createdAt > live.since);
      const deleted = recent[random(recent.length)];
      room = room.filter((message) => message !== deleted);
    },
    scrollUp: () => reader.onScroll({ contentHeight: 100, scrollHeight: 1000, scroll: -random(1000) - 1 }),
    scrollDown: () => reader.onScroll({ contentHeight: 100, scrollHeight: 1000, scroll: 900 + random(100) }),
    // The index is drawn from the whole room but used on the shown messages, so it may find none;
    // then no id is passed, as in `toNewest`. Failed requests are part of the game and are
    // ignored.
    jump: () => void reader.startFromId(room.filter(isShown)[random(room.length)]?.id).catch(() => {}),
    toNewest: () => void reader.startFromId().catch(() => {}),
    // Takes any of the waiting requests, so answers overtake each other. With none waiting it does
    // nothing.
    arrive: () => underway.splice(random(underway.length), 1)[0]?.(),
    /** The whole result comes each time, as the database sends it. */
    hearLive() {
      if (getList().size === 0) return false;
      const messages = byId(...room.filter((message) => isShown(message) && (!since || message.createdAt > since)));
      for (const id of Object.keys(messages)) heardIds.add(id);
      // Once heard and now absent means deleted. Such ids are named again in every later result,
      // because a page read before the deletion may still bring them back.
      const deletedIds = [...heardIds].filter((id) => !(id in messages));
      live = { messages, since, deletedIds };
      keep(Object.values(messages));
      extend();
      return true;
    },
  };

  return {
    steps,
    reader,
    getShown: () => room.filter(isShown),
    getChain() {
      const anchor = findAnchor(getList(), anchorId);
      const origin = anchor && LinkedListHelpers.getOrigin(getList(), anchor);
      return origin ? Array.from(LinkedListHelpers.crawl(getList(), { from: origin }), ({ item }) => item) : [];
    },
    getUnderway: () => underway,
    isRecent: ({ createdAt }: Message) => !since || createdAt > since,
  };
}

/**
 * `setImmediate` fires after the pending promise callbacks, so whatever an answer sets off has run
 * by then.
 */
const settle = () => new Promise((resolve) => setImmediate(resolve));

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
});

test.each(seeds)('the window is always a part of the room without a gap (seed %i)', async (seed) => {
  const random = createRandom(seed);
  const { steps, reader, getChain, getShown, getUnderway, isRecent } = openRoom(random);
  // A failed `console.assert` only prints. The spy collects the calls, so that `check` can fail on
  // them.
  const assert = jest.spyOn(console, 'assert').mockImplementation();
  const names = Object.keys(steps) as (keyof typeof steps)[];
  for (let count = random(40); count > 0; count -= 1) steps.write();

  const check = () => {
    expect(assert.mock.calls.filter(([isTrue]) => !isTrue)).toEqual([]);
    const chain = getChain();
    const chainIds = new Set(chain.map(({ itemId }) => itemId));
    // The ids stay in chain order, so a wrong order fails as well as a gap. Those that the room no
    // longer has are left out.
    const places = [...chainIds]
      .map((itemId) => getShown().findIndex(({ id }) => id === itemId))
      .filter((at) => at >= 0);
    // With nothing to compare, 0 and -1 make the slice below empty.
    const [first = 0, last = -1] = [places[0], places.at(-1)];
    const isFinished = chain.at(-1)?.laterId === CursorState.FINISHED;
    // What was written after a page had been read, but sorts before its end, comes once the newest end is reached.
    const isExpected = (message: Message) => isFinished || !isRecent(message) || chainIds.has(message.id);
    const expected = getShown()
      .slice(first, last + 1)
      .filter(isExpected);
    expect(places.map((at) => getShown()[at])).toEqual(expected);
    if (chain[0]?.earlierId === CursorState.FINISHED) expect(first).toBe(0);
    return places.length;
  };

  for (let count = 0; count < 150; count += 1) {
    const name = names[random(names.length)] ?? 'write';
    const hasHeard = steps[name]();
    await settle();
    // In between, what was written or deleted a moment ago may be missing or still there.
    if (hasHeard) check();
  }

  // An answer may lead to further requests, so this goes on until none is left.
  while (getUnderway().length > 0) {
    steps.arrive();
    await settle();
  }
  // Nothing is written any more, so requests now fail only by chance, and scrolling both ways in
  // turn repeats them. A window that never got its first page is started again.
  for (let count = 0; count < 60; count += 1) {
    if (getChain().length === 0) void reader.startFromId().catch(() => {});
    steps[count % 2 ? 'scrollUp' : 'scrollDown']();
    await settle();
    while (getUnderway().length > 0) {
      steps.arrive();
      await settle();
    }
  }
  steps.hearLive();
  // No gap and the full count together mean that the whole room was loaded.
  expect(check()).toBe(getShown().length);
});
