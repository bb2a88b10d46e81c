export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date);

/** Adds the ids that occur in the data, as values or as names of members, to `found`. */
export function collectIds(
  data: unknown,
  ids: { has(id: string): boolean },
  found: Set<string> = new Set(),
): Set<string> {
  if (typeof data === 'string') {
    if (ids.has(data)) found.add(data);
  } else if (Array.isArray(data)) {
    for (const item of data) collectIds(item, ids, found);
  } else if (isRecord(data)) {
    for (const [name, member] of Object.entries(data)) {
      if (ids.has(name)) found.add(name);
      collectIds(member, ids, found);
    }
  }
  return found;
}

/** Rewrites an id in place, wherever it occurs as a value. Ids are random: an equal text is the same id. */
export function replaceIdInData(data: unknown, oldId: string, newId: string): void {
  if (typeof data !== 'object' || data === null || data instanceof Date) return;
  const members = data as Record<string, unknown>;
  for (const [name, member] of Object.entries(members)) {
    if (member === oldId) members[name] = newId;
    else replaceIdInData(member, oldId, newId);
  }
}
