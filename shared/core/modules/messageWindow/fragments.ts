import type { Message } from '../../domain/message';
import { sortMessages } from '../message/order';
import { CursorState, type LinkedListItem, LinkedListHelpers, type MessageLinkedList } from './linkedList';

const { UNKNOWN, FINISHED } = CursorState;

/** What is loaded becomes part of a room's list as a fragment, which may leave `UNKNOWN` whatever the list knows already. */
function chain(ids: readonly string[], earlierEnd: string, laterEnd: string): MessageLinkedList {
  return new Map(
    ids.map((itemId, at) => [
      itemId,
      { earlierId: ids[at - 1] ?? earlierEnd, itemId, laterId: ids[at + 1] ?? laterEnd },
    ]),
  );
}

const endOf = (isFinished: boolean) => (isFinished ? FINISHED : UNKNOWN);

/** The newest page of a room. `end` says whether it begins with the room's first message. */
export const createBottomLinkedList = (ids: readonly string[], end: boolean): MessageLinkedList =>
  ids.length === 0 && end ? LinkedListHelpers.empty() : chain(ids, endOf(end), FINISHED);

/** A page that ends where the chain begins. */
export const createEarlierLinkedList = (ids: readonly string[], end: boolean, earliestAnchored: LinkedListItem) =>
  chain([...ids, earliestAnchored.itemId], endOf(end), UNKNOWN);

/** A page that begins where the chain ends. */
export const createLaterLinkedList = (ids: readonly string[], end: boolean, latestAnchored: LinkedListItem) =>
  chain([latestAnchored.itemId, ...ids], UNKNOWN, endOf(end));

export const createAroundLinkedList = (ids: readonly string[], ends: { before: boolean; after: boolean }) =>
  chain(ids, endOf(ends.before), endOf(ends.after));
