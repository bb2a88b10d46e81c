import type { ModularFolder } from '../../domain/record/types';
import { orderByIndex } from '../../domain/schema/walks';
import type { ModularFolders } from './types';

/** Made on this device, and neither placed by the back end nor moved since. */
const isUnplaced = ({ index, incrementalId }: ModularFolder) => index === -1 && incrementalId === -1;

/**
 * By their places in the room. Those that the back end hasn't placed yet come first, the newest of them at the top: there
 * the back end will put them, so that nothing moves when it does.
 */
export function orderFolders(records: readonly ModularFolder[] | ModularFolders): ModularFolder[] {
  const all = Object.values(records);
  const placed = all.filter((record) => !isUnplaced(record)).sort(orderByIndex);
  return [...all.filter(isUnplaced).reverse(), ...placed];
}

/**
 * The new places of the records when one of them goes behind another one, or first. As few as possible get one: each
 * that does counts as changed until the back end has answered.
 */
export function placeFolder(
  ordered: readonly ModularFolder[],
  id: string,
  afterId: string | undefined,
): Record<string, number> {
  const others = ordered.filter((record) => record.id !== id);
  const place = afterId === undefined ? 0 : others.findIndex((record) => record.id === afterId) + 1;
  const before = others[place - 1];
  const next = others[place];
  const isBesideUnplaced = [before, next].some((record) => record && isUnplaced(record));
  if (!isBesideUnplaced && !(before && next && before.index === next.index)) {
    if (!before) return { [id]: (next?.index ?? 1) - 1 };
    return { [id]: next ? (before.index + next.index) / 2 : before.index + 1 };
  }
  // What comes first has no places of its own yet. All of it gets some, in front of the first that has one.
  const end = Math.max(place, others.findLastIndex(isUnplaced) + 1);
  const first = [...others.slice(0, place).map((record) => record.id), id];
  first.push(...others.slice(place, end).map((record) => record.id));
  // Less than -1, which would say again that they have none.
  const behind = Math.min(Math.floor(others[end]?.index ?? 0), 0) - 1;
  return Object.fromEntries(first.map((recordId, index) => [recordId, behind - (first.length - index)]));
}
