import { type DisplayedMessage, utils } from 'shared/core/modules/message';
import type { MessageRows, ScrollInfo } from 'shared/core/modules/messageWindow';
import type { BidirectionalListHandle, ScrollAnchor } from 'src/screens/conversation/messageList/BidirectionalList';
import { isShownBy } from 'src/screens/conversation/messageList/unreadLine';

/** Rows that are in view at a time. All have the same height. */
const VIEW_LENGTH = 8;
const ROW_HEIGHT = 100;
/** What is on its way as somebody scrolls may still lead them elsewhere. */
const SCROLLING_MS = 100;
/** The longest that a smooth scroll takes. */
const ON_WAY_MS = 1000;
const rowsBelow: Record<ScrollAnchor, number> = { start: VIEW_LENGTH - 1, center: VIEW_LENGTH / 2, end: 0 };

const getKey = (row: DisplayedMessage) => (row.type === 'log' ? row.id : utils.getKeyFromMessage(row));
const nothing: MessageRows = { messagesToDisplay: [], firstChunkIsInView: false, lastChunkIsInView: false };

type Options = {
  /** Leads to a call of `show`. */
  render: () => void;
  /** Takes what is before the user's eyes. */
  onView: (rows: readonly DisplayedMessage[]) => void;
  /** Somebody read in the middle of the conversation, and the list went elsewhere by itself. */
  onLostPlace: (former: readonly string[], next: readonly string[]) => void;
};

/** The list of messages for a phone without a screen: it knows which rows would be in view. */
export function createList({ render, onView, onLostPlace }: Options) {
  let rows = nothing;
  /** How many rows are below the view. */
  let below = 0;
  let start: { id?: string; anchor: ScrollAnchor } = { anchor: 'end' };
  let arrive: (() => void) | undefined;
  /** The user wants to be elsewhere, and isn't there yet. */
  let isLeaving = true;
  /** They want to be at the newest message, also when others follow, until they scroll away. */
  let wantsEnd = false;
  /** Whoever has just come may still be led to where they had read on another device. */
  let draggedAt: number | undefined;
  /** Of a scroll to the newest message. What arrives on the way doesn't end it. */
  let onWayUntil = 0;

  const getView = () => rows.messagesToDisplay.slice(below, below + VIEW_LENGTH);
  const isOnWayToEnd = () => performance.now() < onWayUntil;
  /** Whoever is there goes along with what arrives. */
  const isNearEnd = () => isOnWayToEnd() || below < 3;
  const clamp = (count: number) => Math.max(0, Math.min(count, rows.messagesToDisplay.length - VIEW_LENGTH));
  function findPlace({ id, anchor }: typeof start): number {
    const index = id === undefined ? -1 : rows.messagesToDisplay.findIndex(isShownBy(id));
    return clamp(index - rowsBelow[anchor]);
  }
  /** All that isn't done by the user's hand. */
  function move(act: () => void): void {
    const former = getView().map(getKey);
    // Where there's nothing but one's own words, as before the conversation has opened, nobody has begun to read.
    const isReading = getView().some((row) => row.type === 'log' || row.isReply);
    const isAtEnd = isNearEnd() && rows.lastChunkIsInView;
    const hasChosen = draggedAt !== undefined && performance.now() - draggedAt > SCROLLING_MS;
    const hasPlace = isReading && hasChosen && !isAtEnd && !isLeaving && !wantsEnd;
    act();
    const next = getView().map(getKey);
    if (hasPlace && !next.some((key) => former.includes(key))) onLostPlace(former, next);
    onView(getView());
  }
  function goTo(place: () => number): void {
    move(() => {
      below = place();
    });
    isLeaving = false;
  }
  const getScrollInfo = (): ScrollInfo => ({
    contentHeight: VIEW_LENGTH * ROW_HEIGHT,
    scrollHeight: Math.max(VIEW_LENGTH, rows.messagesToDisplay.length) * ROW_HEIGHT,
    scroll: Math.max(0, rows.messagesToDisplay.length - VIEW_LENGTH - below) * ROW_HEIGHT,
  });
  const begin = (next: typeof start) =>
    new Promise<void>((resolve) => {
      start = next;
      arrive = resolve;
      render();
    });

  const handle: BidirectionalListHandle<DisplayedMessage> = {
    async scrollToBottomOfList(alreadyDisplayed = true) {
      if (!alreadyDisplayed) return begin({ anchor: 'end' });
      onWayUntil = performance.now() + ON_WAY_MS;
      goTo(() => 0);
    },
    async scrollToElement(id, _animated, alreadyDisplayed, anchor) {
      onWayUntil = 0;
      if (!alreadyDisplayed) return begin({ id, anchor });
      goTo(() => findPlace({ id, anchor }));
    },
    isNearBottomOfList: isNearEnd,
    isOnWayToBottom: isOnWayToEnd,
    doesFitAfter: (id) => rows.messagesToDisplay.findIndex(isShownBy(id)) < VIEW_LENGTH,
    isAboveView: (id) => rows.messagesToDisplay.findIndex(isShownBy(id)) >= below + VIEW_LENGTH,
    findNewestInView: () => getView()[0],
  };

  return {
    handle,
    /** The screen is lit again. */
    showView: () => onView(getView()),
    getRows: () => rows,
    getView,
    /** What stands in the view stays there, unless the list begins anew. */
    show(next: MessageRows): void {
      if (next === rows && !arrive) return;
      const isNew = arrive !== undefined || rows.messagesToDisplay.length === 0;
      move(() => {
        const former = rows.messagesToDisplay.slice(below).map(getKey);
        const wasAtEnd = below === 0;
        const isSameLength = next.messagesToDisplay.length === rows.messagesToDisplay.length;
        rows = next;
        if (isNew) {
          below = findPlace(start);
          return;
        }
        if (wasAtEnd && isSameLength) return;
        const places = new Map(next.messagesToDisplay.map((row, index) => [getKey(row), index]));
        // By its upper edge: at the lower one, what waited to be sent may now go to its place far above.
        const top = former.slice(0, VIEW_LENGTH).findLastIndex((key) => places.has(key));
        const kept = top < 0 ? former.find((key) => places.has(key)) : former[top];
        below = clamp((places.get(kept ?? '') ?? 0) - Math.max(0, top));
      });
      if (isNew && next.messagesToDisplay.length > 0) isLeaving = false;
      arrive?.();
      arrive = undefined;
    },
    /** The user has asked for the newest message, or written one. */
    leave(): void {
      isLeaving = true;
      wantsEnd = true;
    },
    /** Towards the first message, or back when it's less than nothing. Gives where the drag began and where it ended. */
    drag(rowCount: number): ScrollInfo[] {
      const before = getScrollInfo();
      below = clamp(below + rowCount);
      draggedAt = performance.now();
      onWayUntil = 0;
      if (!isLeaving) wantsEnd = false;
      onView(getView());
      return [before, getScrollInfo()];
    },
  };
}
