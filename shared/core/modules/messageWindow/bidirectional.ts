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

type Options<Item> = BidirectionalSource<Item> & {
  pageSize: number;
  /** How near to an end of the list, in points, the view comes before more is loaded. */
  edgeThreshold: number;
  onAnchorChange(anchorId: string | undefined): void;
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
 * scroll. Requests may overtake each other: each puts its part on screen when it has arrived, but only the newest one
 * scrolls.
 */
export function createBidirectional<Item>(options: Options<Item>) {
  const { edgeThreshold, getIdFromItem, getLinkedList, onAnchorChange, pageSize, storeLinkedList } = options;
  let anchorId: string | undefined;
  let newestRequest: object | undefined;
  let isStartingFromNewest = false;
  /** The ends of the list for which more has been asked already. */
  const asked: { before?: LinkedListItem; after?: LinkedListItem } = {};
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

  /** Asks once for each end of the list that comes near. Once it has another neighbour it's another item. */
  function loadOnce(direction: 'before' | 'after', edge: LinkedListItem | undefined, load: () => Promise<void>): void {
    if (!edge || asked[direction] === edge) return;
    asked[direction] = edge;
    load().catch((error) => {
      console.error(error);
      if (asked[direction] === edge) asked[direction] = undefined;
    });
  }

  async function scroll(request: object, id: string, shouldAnimate: boolean, alreadyDisplayed: boolean): Promise<void> {
    if (request !== newestRequest) {
      return bidirectionalLog('Cancelled scroll, another one has been requested');
    }
    const list = getLinkedList();
    if (isEmpty(list)) return;
    const index = positionOfAnchored(list, id, id);
    if (index < 0) return bidirectionalLog('Could not scroll, item not in list');
    const length = index + LinkedListHelpers.lenFrom(list, list.get(id));
    await options.scrollToDataId(id, { index, length }, shouldAnimate, alreadyDisplayed);
  }

  async function showNewest(request: object): Promise<void> {
    const list = getLinkedList();
    const anchor = getAnchor();
    const displayed = anchor && getLatestAnchored(list, anchor, FINISHED);
    if (displayed) {
      bidirectionalLog('Last element is in view, scrolling');
      return scroll(request, displayed.itemId, true, true);
    }
    const stored = getLatest(list, FINISHED);
    if (stored) {
      bidirectionalLog('Last element is in memory, loading');
      resetLoadLocks();
      setAnchor(stored.itemId);
      return scroll(request, stored.itemId, true, false);
    }
    bidirectionalLog('Last element not found, fetching');
    const formerId = anchorId;
    setAnchor(undefined);
    try {
      const { items, end } = await options.fetchLast(pageSize);
      const ids = getIds(items);
      const newestId = ids.at(-1) ?? nullId;
      storeLinkedList(createBottomLinkedList(ids, end));
      resetLoadLocks();
      setAnchor(newestId);
      await scroll(request, newestId, true, false);
    } finally {
      // Better an old part of the conversation than none.
      if (anchorId === undefined) setAnchor(formerId);
    }
  }

  async function startFromNewest(request: object): Promise<void> {
    if (isStartingFromNewest) return;
    isStartingFromNewest = true;
    try {
      await showNewest(request);
    } finally {
      isStartingFromNewest = false;
    }
  }

  return {
    /** Shows the item, or the newest ones when none is named, and scrolls there. */
    async startFromId(id?: string, shouldAnimate = true): Promise<void> {
      const request = {};
      newestRequest = request;
      if (id === undefined) return startFromNewest(request);
      const list = getLinkedList();
      const anchor = getAnchor();
      if (anchor && positionOfAnchored(list, anchor.itemId, id) >= 0) return scroll(request, id, true, true);
      if (list.has(id)) {
        bidirectionalLog('Loading around from memory');
        setAnchor(id);
        return scroll(request, id, shouldAnimate, false);
      }
      bidirectionalLog('Loading around from network');
      const found = await options.fetchAroundId(id, pageSize);
      if (!found) {
        console.warn(`There is nothing around ${id}`);
        // A conversation that opens at a deleted message, or that has none at all, still has to open.
        return anchorId === undefined ? startFromNewest(request) : undefined;
      }
      const foundId = getIdFromItem(found.item);
      storeLinkedList(createAroundLinkedList([...getIds(found.before), foundId, ...getIds(found.after)], found.ends));
      resetLoadLocks();
      setAnchor(foundId);
      return scroll(request, foundId, shouldAnimate, false);
    },

    /** To be called when a person scrolls, not when the list does. */
    onScroll(info: ScrollInfo): void {
      const { isBeforeBorder, isAfterBorder } = detectEdgeFromScrollInfo(info, edgeThreshold);
      const isTowardsOlder = info.scroll < lastScroll;
      lastScroll = info.scroll;
      const anchor = getAnchor();
      if (!anchor) return;
      const list = getLinkedList();
      if (isBeforeBorder && isTowardsOlder) {
        loadOnce('before', getEarliestAnchored(list, anchor), loadBeforeId);
      } else if (isAfterBorder && !isTowardsOlder) {
        loadOnce('after', getLatestAnchored(list, anchor), loadAfterId);
      }
    },
  };
}
