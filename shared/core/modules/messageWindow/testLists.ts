import { CursorState, LinkedListHelpers, type LinkedListItem, type MessageLinkedList } from './linkedList';

const ends: Readonly<Record<string, string>> = { '?': CursorState.UNKNOWN, '|': CursorState.FINISHED };
const marks = { [CursorState.UNKNOWN]: '?', [CursorState.FINISHED]: '|' };

/** For tests: "?ab|" is the chain of a and b, before which there may be more and after which there is nothing. */
export function listOf(...chains: string[]): MessageLinkedList {
  const list = new Map<string, LinkedListItem>();
  for (const chain of chains) {
    const names = [...chain].map((character) => ends[character] ?? character);
    for (const [at, itemId] of names.entries()) {
      const [earlierId, laterId] = [names[at - 1], names[at + 1]];
      if (earlierId && laterId) list.set(itemId, { earlierId, itemId, laterId });
    }
  }
  return list;
}

/** The chains of a list, in the same form. */
export function chainsOf(list: MessageLinkedList): string[] {
  const origins = [...list.values()].filter(({ earlierId }) => !list.has(earlierId));
  return origins.map((origin) => {
    const items = Array.from(LinkedListHelpers.crawl(list, { from: origin }), ({ item }) => item);
    const markOf = (end: string | undefined) => marks[end as CursorState] ?? end;
    return [markOf(origin.earlierId), ...items.map(({ itemId }) => itemId), markOf(items.at(-1)?.laterId)].join('');
  });
}
