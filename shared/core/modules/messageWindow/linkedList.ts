import { nullId } from '../../runtime/helpers';

/** What stands in place of a neighbour that isn't there. No id of a message holds a slash. */
export const CursorState = {
  /** There may be more, not loaded yet. */
  UNKNOWN: '/unknown',
  /** There is nothing more: this is the room's first message, or its newest. */
  FINISHED: '/finished',
} as const;
export type CursorState = (typeof CursorState)[keyof typeof CursorState];

const { UNKNOWN, FINISHED } = CursorState;

/** A loaded message with its neighbours: each is an id or a cursor state. */
export type LinkedListItem = { readonly earlierId: string; readonly itemId: string; readonly laterId: string };

/**
 * The loaded messages of a room, by id, in the order in which they came. They form one chain or several: the newest
 * messages, say, and those around an old one that somebody looked up.
 */
export type MessageLinkedList = ReadonlyMap<string, LinkedListItem>;

type Side = 'earlierId' | 'laterId';
type Crawling = { from?: LinkedListItem; direction?: 'forward' | 'backward' };

const opposite = { earlierId: 'laterId', laterId: 'earlierId' } as const;

const isCursor = (value: string | undefined): value is CursorState => value === UNKNOWN || value === FINISHED;

const isEmpty = (list: MessageLinkedList) => list.size === 1 && list.has(nullId);

/** The item, then all that follow it on that side. */
function* walk(list: MessageLinkedList, from: LinkedListItem | undefined, side: Side) {
  for (let item = from; item; item = list.get(item[side])) yield item;
}

function findLast(list: MessageLinkedList, from: LinkedListItem | undefined, side: Side) {
  let last = from;
  for (let next = last; next; next = list.get(next[side])) last = next;
  return last;
}

const isEnd = (item: LinkedListItem, side: Side, end?: CursorState) =>
  end === undefined ? isCursor(item[side]) : item[side] === end;

function findEnd(list: MessageLinkedList, side: Side, end?: CursorState) {
  for (const item of list.values()) if (isEnd(item, side, end)) return item;
  return undefined;
}

function findEndFrom(list: MessageLinkedList, from: LinkedListItem, side: Side, end?: CursorState) {
  const last = findLast(list, from, side);
  return last && isEnd(last, side, end) ? last : undefined;
}

const collect = (items: Iterable<LinkedListItem>): MessageLinkedList =>
  new Map(Array.from(items, (item) => [item.itemId, item]));

/** One chain of ids that come oldest first, between these two ends. */
export const chain = (ids: readonly string[], earlierEnd: string, laterEnd: string): MessageLinkedList =>
  collect(
    ids.map((itemId, at) => ({ earlierId: ids[at - 1] ?? earlierEnd, itemId, laterId: ids[at + 1] ?? laterEnd })),
  );

/** That of a room without messages. */
const emptyList = chain([nullId], FINISHED, FINISHED);

/**
 * Takes over what a fragment tells, whatever the order in which pages arrive: afterwards, too, neighbours name each
 * other. A list to which it tells nothing new stays the same object.
 */
function insert(stored: MessageLinkedList, fragment: MessageLinkedList): MessageLinkedList {
  if (isEmpty(stored)) return fragment;
  // Somebody has seen messages in this room.
  if (isEmpty(fragment) && stored.size > 0) return stored;

  let copy: Map<string, LinkedListItem> | undefined;
  const get = (id: string) => (copy ?? stored).get(id);
  const set = (id: string, side: Side, value: string) => {
    const item = get(id);
    if (!item || item[side] === value) return;
    copy ??= new Map(stored);
    copy.set(id, { ...item, [side]: value });
  };
  /** Former neighbours keep no link to an item that has another neighbour now. */
  const link = (id: string, side: Side, neighbourId: string) => {
    const left = get(id)?.[side];
    if (left === undefined || left === neighbourId) return;
    set(left, opposite[side], UNKNOWN);
    set(id, side, neighbourId);
  };
  /** A room ends only once: where it was believed to end before, there is more. */
  const finish = (id: string, side: Side) => {
    if (get(id)?.[side] !== UNKNOWN) return;
    const former = findEnd(copy ?? stored, side, FINISHED);
    if (former) set(former.itemId, side, UNKNOWN);
    set(id, side, FINISHED);
  };

  for (const { itemId } of fragment.values()) {
    if (stored.has(itemId)) continue;
    copy ??= new Map(stored);
    copy.set(itemId, { earlierId: UNKNOWN, itemId, laterId: UNKNOWN });
  }
  for (const item of fragment.values()) {
    for (const side of ['earlierId', 'laterId'] as const) {
      const neighbourId = item[side];
      if (neighbourId === FINISHED) finish(item.itemId, side);
      if (!get(neighbourId)) continue;
      link(item.itemId, side, neighbourId);
      link(neighbourId, opposite[side], item.itemId);
    }
  }
  return copy ?? stored;
}

/** Items that have the same neighbour on one side, or the same id. */
function findRivals(list: MessageLinkedList, field: keyof LinkedListItem): LinkedListItem[][] {
  const groups = new Map<string, LinkedListItem[]>();
  for (const item of list.values()) {
    if (item[field] === UNKNOWN) continue;
    const group = groups.get(item[field]);
    if (group) group.push(item);
    else groups.set(item[field], [item]);
  }
  return [...groups.values()].filter(({ length }) => length > 1);
}

/** Everything that is done with the list of a room's loaded messages. */
export const LinkedListHelpers = Object.freeze({
  empty: () => emptyList,
  isEmpty,
  fromArray: <Item>(items: readonly Item[], getId: (item: Item) => string) => chain(items.map(getId), UNKNOWN, UNKNOWN),

  getItemFromId: (list: MessageLinkedList, id: string) => list.get(id),
  getEarliest: (list: MessageLinkedList, end?: CursorState) => findEnd(list, 'earlierId', end),
  getLatest: (list: MessageLinkedList, end?: CursorState) => findEnd(list, 'laterId', end),

  /** The first item of a chain. */
  getOrigin: (list: MessageLinkedList, item = findEnd(list, 'laterId')) => findLast(list, item, 'earlierId'),
  getEarliestAnchored: (list: MessageLinkedList, anchor: LinkedListItem, end?: CursorState) =>
    findEndFrom(list, anchor, 'earlierId', end),
  getLatestAnchored: (list: MessageLinkedList, anchor: LinkedListItem, end?: CursorState) =>
    findEndFrom(list, anchor, 'laterId', end),

  /** The item and everything before it in its chain. */
  buildEarlier: (list: MessageLinkedList, id: string) => collect(walk(list, list.get(id), 'earlierId')),
  buildLater: (list: MessageLinkedList, id: string) => collect(walk(list, list.get(id), 'laterId')),

  /** Whether the room's first message is among them. */
  containsEarliest: (list: MessageLinkedList) => findEnd(list, 'earlierId', FINISHED) !== undefined,
  containsEarliestAnchored: (list: MessageLinkedList, id: string) =>
    findLast(list, list.get(id), 'earlierId')?.earlierId === FINISHED,
  containsLatest: (list: MessageLinkedList) => findEnd(list, 'laterId', FINISHED) !== undefined,
  containsLatestAnchored: (list: MessageLinkedList, id: string) =>
    findLast(list, list.get(id), 'laterId')?.laterId === FINISHED,

  isCursor,
  preferIdThanCursorState: (first: string | undefined, second: string) =>
    first === undefined || isCursor(first) ? second : first,

  insert,

  len: (list: MessageLinkedList) => list.size,
  lenFrom: (list: MessageLinkedList, item = findEnd(list, 'earlierId')) => [...walk(list, item, 'laterId')].length,

  *crawl(list: MessageLinkedList, { from, direction = 'forward' }: Crawling = {}) {
    const [side, start] =
      direction === 'forward' ? (['laterId', 'earlierId'] as const) : (['earlierId', 'laterId'] as const);
    let index = 0;
    for (const item of walk(list, from ?? findEnd(list, start), side)) yield { item, index: index++ };
  },

  /** Counted from the first item of the anchor's chain; -1 when the target isn't in that chain. */
  positionOfAnchored(list: MessageLinkedList, anchorId: string, targetId: string): number {
    let position = 0;
    for (const { itemId } of walk(list, findLast(list, list.get(anchorId), 'earlierId'), 'laterId')) {
      if (itemId === targetId) return position;
      position += 1;
    }
    return -1;
  },

  /** Joins the neighbours of the item, which leaves the list that is given. */
  deleteReference(list: Map<string, LinkedListItem>, id: string): void {
    const item = list.get(id);
    if (!item) return;
    const earlier = list.get(item.earlierId);
    const later = list.get(item.laterId);
    if (earlier) list.set(earlier.itemId, { ...earlier, laterId: item.laterId });
    if (later) list.set(later.itemId, { ...later, earlierId: item.earlierId });
    list.delete(id);
  },

  checkSanity(list: MessageLinkedList): void {
    for (const [name, field] of [
      ['Early', 'earlierId'],
      ['Late', 'laterId'],
      ['Ids', 'itemId'],
    ] as const) {
      for (const rivals of findRivals(list, field)) {
        console.assert(false, `${name}: ${JSON.stringify(rivals, null, 1)}`);
      }
    }
  },

  checkBrokenLinks(list: MessageLinkedList): void {
    const namedAs = (side: Side) => new Set(Array.from(list.values(), (item) => item[side]));
    const [earlierIds, laterIds] = [namedAs('earlierId'), namedAs('laterId')];
    for (const { earlierId, itemId, laterId } of list.values()) {
      if (isCursor(earlierId) && laterIds.has(itemId)) {
        console.warn('Broken link, earlier is unknown but later ref this');
      }
      if (isCursor(laterId) && earlierIds.has(itemId)) {
        console.warn('Broken link, later is unknown but earlier ref this');
      }
    }
  },

  prettyPrint(list: MessageLinkedList): void {
    console.log(`LinkedList, length=${list.size}`);
    for (const { earlierId, itemId, laterId } of walk(list, findEnd(list, 'earlierId'), 'laterId')) {
      console.log(earlierId, itemId, laterId);
    }
  },
});
