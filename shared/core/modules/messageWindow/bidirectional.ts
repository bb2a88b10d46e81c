import { nullId } from '../../runtime/helpers';
import {
  createAroundLinkedList,
  createBottomLinkedList,
  createEarlierLinkedList,
  createLaterLinkedList,
} from './fragments';
import { CursorState, LinkedListHelpers, type LinkedListItem, type MessageLinkedList } from './linkedList';
import { detectEdgeFromScrollInfo, type ScrollInfo } from './scrollEdges';

const { FINISHED } = CursorState;
const { getEarliestAnchored, getLatest, getLatestAnchored, isEmpty, positionOfAnchored } = LinkedListHelpers;

/** Items oldest first. `end` says that there are no more in this direction. */
export type PageResult<Item> = { items: readonly Item[]; end: boolean };

/** An item between those before and after it, all oldest first. */
export type AroundResult<Item> = {
  before: readonly Item[];
  item: Item;
  after: readonly Item[];
  ends: { before: boolean; after: boolean };
};

/** Where the items come from, and where it is kept which of them are loaded. */
export type BidirectionalSource<Item> = {
  getIdFromItem(item: Item): string;
  getLinkedList(): MessageLinkedList;
  storeLinkedList(fragment: MessageLinkedList): void;
  fetchBeforeId(id: string, pageSize: number): Promise<PageResult<Item>>;
  fetchAfterId(id: string, pageSize: number): Promise<PageResult<Item>>;
  /** Nothing when there is no such item. */
  fetchAroundId(id: string, pageSize: number): Promise<AroundResult<Item> | undefined>;
  fetchLast(pageSize: number): Promise<PageResult<Item>>;
};

/** While a request takes long, others may be shown in place of its items. Gives the one that somebody reads there. */
type GetIdRead = () => string | undefined;

type Options<Item> = BidirectionalSource<Item> & {
  pageSize: number;
  /** How near to an end of the list, in points, the view comes before more is loaded. */
  edgeThreshold: number;
  onAnchorChange(anchorId: string | undefined): void;
  /** Nothing more came at an end of the list. `resume` tries again. */
  onEdgeFailure?(): void;
  /**
   * `index` counts from the oldest of `length` rows. Where the row isn't displayed already, the list shows others by
   * now and has to wait for them. Resolves when the scroll has ended.
   */
  scrollToDataId(
    id: string,
    position: { index: number; length: number },
    shouldAnimate: boolean,
    alreadyDisplayed: boolean,
  ): Promise<void>;
};

export const bidirectionalLog = (...parts: unknown[]): void => console.log('[useBidirectional]:', ...parts);

/** The item whose chain is on screen. In a room that was empty that is the first message, once there is one. */
export function findAnchor(list: MessageLinkedList, anchorId: string | undefined) {
  if (anchorId === undefined) return undefined;
  if (anchorId === nullId) return LinkedListHelpers.getEarliest(list);
  // Only among the newest messages does one leave the list, when it is deleted for good.
  return list.get(anchorId) ?? getLatest(list, FINISHED);
}

/**
 * Decides which part of a long list is on screen, loads more of it where the view comes near an end, and where to
 * scroll. Requests may overtake each other: only the newest one changes what is on screen.
 */
export function createBidirectional<Item>(options: Options<Item>) {
  const { edgeThreshold, getIdFromItem, getLinkedList, onAnchorChange, pageSize, storeLinkedList } = options;
  let anchorId: string | undefined;
  let newestRequest: object | undefined;
  /** The request whose item is in view, until somebody scrolls on. */
  let lookedAt: object | undefined;
  let fetchingLast: ReturnType<typeof options.fetchLast> | undefined;
  /** The ends of the list for which more has been asked already. */
  const asked: { before?: LinkedListItem; after?: LinkedListItem } = {};
  const failed = new Set<'before' | 'after'>();
  let lastScroll = 0;

  const getAnchor = () => findAnchor(getLinkedList(), anchorId);
  const getIds = (items: readonly Item[]) => items.map(getIdFromItem);
  function setAnchor(id: string | undefined): void {
    anchorId = id;
    onAnchorChange(id);
  }
  function resetLoadLocks(): void {
    asked.before = undefined;
    asked.after = undefined;
  }

  async function loadBeforeId(): Promise<void> {
    const anchor = getAnchor();
    const edge = anchor && getEarliestAnchored(getLinkedList(), anchor);
    if (!edge) return;
    if (edge.earlierId === FINISHED) return bidirectionalLog('Reached first border, not loading');
    bidirectionalLog(`Fetching before (${edge.itemId})`);
    const { items, end } = await options.fetchBeforeId(edge.itemId, pageSize);
    bidirectionalLog(`Fetched ${items.length} items`);
    storeLinkedList(createEarlierLinkedList(getIds(items), end, edge));
  }

  async function loadAfterId(): Promise<void> {
    const anchor = getAnchor();
    const edge = anchor && getLatestAnchored(getLinkedList(), anchor);
    if (!edge) return;
    if (edge.laterId === FINISHED) return bidirectionalLog('Reached last border, not loading');
    bidirectionalLog(`Fetching after (${edge.itemId})`);
    const { items, end } = await options.fetchAfterId(edge.itemId, pageSize);
    storeLinkedList(createLaterLinkedList(getIds(items), end, edge));
  }

  const edges = {
    before: { find: getEarliestAnchored, load: loadBeforeId },
    after: { find: getLatestAnchored, load: loadAfterId },
  } as const;

  /** Asks once for each end of the list that comes near. Once it has another neighbour it's another item. */
  async function loadOnce(direction: 'before' | 'after'): Promise<void> {
    const anchor = getAnchor();
    const edge = anchor && edges[direction].find(getLinkedList(), anchor);
    if (!edge || asked[direction] === edge) return;
    asked[direction] = edge;
    await edges[direction].load().catch((error) => {
      console.error(error);
      if (asked[direction] !== edge) return;
      asked[direction] = undefined;
      failed.add(direction);
      options.onEdgeFailure?.();
    });
  }

  async function scroll(id: string, shouldAnimate: boolean, alreadyDisplayed: boolean): Promise<void> {
    const list = getLinkedList();
    if (isEmpty(list)) return;
    const index = positionOfAnchored(list, id, id);
    if (index < 0) return bidirectionalLog('Could not scroll, item not in list');
    const length = index + LinkedListHelpers.lenFrom(list, list.get(id));
    await options.scrollToDataId(id, { index, length }, shouldAnimate, alreadyDisplayed);
  }

  /** Answers the item that was asked for, once it's in the list with those around it. Nothing when there is none. */
  async function loadAround(id: string): Promise<string | undefined> {
    if (getLinkedList().has(id)) {
      bidirectionalLog('Loading around from memory');
      return id;
    }
    bidirectionalLog('Loading around from network');
    const found = await options.fetchAroundId(id, pageSize);
    if (!found) {
      console.warn(`There is nothing around ${id}`);
      return undefined;
    }
    const foundId = getIdFromItem(found.item);
    storeLinkedList(createAroundLinkedList([...getIds(found.before), foundId, ...getIds(found.after)], found.ends));
    return foundId;
  }

  /** What is in memory may end right beside the item, and nobody can scroll towards an end at which they stand. */
  async function loadBeside(id: string): Promise<void> {
    const list = getLinkedList();
    const fewItems = pageSize / 3;
    await Promise.all([
      positionOfAnchored(list, id, id) < fewItems && loadOnce('before'),
      LinkedListHelpers.lenFrom(list, list.get(id)) <= fewItems && loadOnce('after'),
    ]);
  }

  /** What comes in before an item at which the view can only begin may push it out of there. */
  async function keepInView(request: object, id: string): Promise<void> {
    const position = positionOfAnchored(getLinkedList(), id, id);
    lookedAt = request;
    await loadBeside(id);
    const hasMoved = positionOfAnchored(getLinkedList(), id, id) !== position;
    if (hasMoved && request === newestRequest && request === lookedAt) await scroll(id, true, true);
  }

  /**
   * Puts the item's part on screen. Whoever reads what was shown in its place stays there instead. Answers false when
   * something else has been asked for by then.
   */
  async function show(request: object, id: string, shouldAnimate: boolean, getIdRead?: GetIdRead): Promise<boolean> {
    const readId = getIdRead?.();
    const keptId = readId === undefined ? undefined : await loadAround(readId);
    if (request !== newestRequest) {
      bidirectionalLog('Cancelled scroll, another one has been requested');
      return false;
    }
    resetLoadLocks();
    setAnchor(keptId ?? id);
    loadBeside(keptId ?? id);
    if (keptId === undefined) await scroll(id, shouldAnimate, false);
    return true;
  }

  async function showNewest(request: object, getIdRead?: GetIdRead): Promise<boolean> {
    const list = getLinkedList();
    const anchor = getAnchor();
    const displayed = anchor && getLatestAnchored(list, anchor, FINISHED);
    if (displayed) {
      bidirectionalLog('Last element is in view, scrolling');
      await scroll(displayed.itemId, true, true);
      return true;
    }
    const stored = getLatest(list, FINISHED);
    if (stored) {
      bidirectionalLog('Last element is in memory, loading');
      return show(request, stored.itemId, true, getIdRead);
    }
    bidirectionalLog('Last element not found, fetching');
    const formerId = anchorId;
    setAnchor(undefined);
    try {
      fetchingLast ??= options.fetchLast(pageSize).finally(() => {
        fetchingLast = undefined;
      });
      const { items, end } = await fetchingLast;
      const ids = getIds(items);
      storeLinkedList(createBottomLinkedList(ids, end));
      return await show(request, ids.at(-1) ?? nullId, true, getIdRead);
    } finally {
      // Better an old part of the conversation than none.
      if (anchorId === undefined) setAnchor(formerId);
    }
  }

  return {
    /**
     * Shows the item, or the newest ones when none is named, and scrolls there. Answers false when there is no such item,
     * or when something else has been asked for by then.
     */
    async startFromId(id?: string, shouldAnimate = true, getIdRead?: GetIdRead): Promise<boolean> {
      const request = {};
      newestRequest = request;
      if (id === undefined) return showNewest(request, getIdRead);
      const list = getLinkedList();
      const anchor = getAnchor();
      if (anchor && positionOfAnchored(list, anchor.itemId, id) >= 0) {
        await scroll(id, true, true);
        void keepInView(request, id);
        return true;
      }
      const foundId = await loadAround(id);
      if (foundId !== undefined) return show(request, foundId, shouldAnimate, getIdRead);
      // A conversation that opens at a deleted message, or that has none at all, still has to open.
      return anchorId === undefined && showNewest(request, getIdRead);
    },

    /** For whoever has gone elsewhere in the meantime: what was asked for before no longer takes them there. */
    cancel(): void {
      newestRequest = undefined;
    },

    /** For a part of the list of which next to nothing is shown: there nobody can scroll towards an end. */
    loadBoth(): void {
      loadOnce('before');
      loadOnce('after');
    },

    /** Asks again for what didn't come when an end of the list was near. */
    resume(): void {
      const directions = [...failed];
      failed.clear();
      directions.forEach(loadOnce);
    },

    /** To be called when a person scrolls, not when the list does. */
    onScroll(info: ScrollInfo): void {
      lookedAt = undefined;
      const { isBeforeBorder, isAfterBorder } = detectEdgeFromScrollInfo(info, edgeThreshold);
      const isTowardsOlder = info.scroll < lastScroll;
      lastScroll = info.scroll;
      if (isBeforeBorder && isTowardsOlder) loadOnce('before');
      else if (isAfterBorder && !isTowardsOlder) loadOnce('after');
    },
  };
}
