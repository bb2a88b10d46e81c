import { parseDate } from '../../runtime/helpers';

/** A document as a query hands it over. */
export type Snapshot<Raw> = { readonly id: string; data(): Raw | undefined };

/** A document with its id among its fields. */
export type Identified<Raw> = Raw & { readonly id: string };

type Read<Part, Entity> = (part: Part) => Entity | undefined;

/** An odd part of a document must hide neither the other parts nor the other documents. */
function readPart<Part, Entity>(part: Part, read: Read<Part, Entity>): Entity | undefined {
  try {
    return read(part);
  } catch (error) {
    console.warn('Left out what could not be read', error);
    return undefined;
  }
}

/** What reads as nothing, or can't be read, is left out. */
export function readList<Part, Entity>(
  parts: readonly Part[] | null | undefined,
  read: Read<Part, Entity>,
): Entity[] {
  const entities: Entity[] = [];
  for (const part of parts ?? []) {
    const entity = readPart(part, read);
    if (entity !== undefined) entities.push(entity);
  }
  return entities;
}

/** As `readList`, for the values of a map. */
export function readMap<Part, Entity>(
  parts: Readonly<Record<string, Part>> | null | undefined,
  read: (part: Part, key: string) => Entity | undefined,
): Record<string, Entity> {
  const entities: Record<string, Entity> = {};
  for (const [key, part] of Object.entries(parts ?? {})) {
    const entity = readPart(part, (value) => read(value, key));
    if (entity !== undefined) entities[key] = entity;
  }
  return entities;
}

export const readSnapshots = <Raw, Entity>(
  snapshots: readonly Snapshot<Raw>[],
  read: (id: string, data: Raw) => Entity | undefined,
): Entity[] =>
  readList(snapshots, (snapshot) => {
    const data = snapshot.data();
    return data && read(snapshot.id, data);
  });

/** For times that may be missing, where `parseDate` would give the epoch. */
export const readOptionalDate = (value: unknown): Date | undefined => (value ? parseDate(value) : undefined);
