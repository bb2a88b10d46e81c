import { parseDate } from '../../runtime/helpers';
import type { Received } from '../raw/calls';

/** A document as a query hands it over. */
export type Snapshot<Raw> = { readonly id: string; data(): Raw | undefined };

/** A document with its id among its fields. */
export type Identified<Raw> = Raw & { readonly id: string };

/** The same data from a document or from the answer to a call, which only differ in their times. */
export type Readable<Raw> = Raw | Received<Raw>;

/** Gives nothing for what this version doesn't know. */
type Read<Part, Key, Entity> = (part: Part, key: Key) => Entity | undefined;

/** An odd part must hide neither the rest of its document nor the other documents. */
function readPart<Part, Key, Entity>(part: Part, key: Key, read: Read<Part, Key, Entity>): Entity | undefined {
  try {
    return read(part, key);
  } catch (error) {
    console.warn('Left out what could not be read:', key, error);
    return undefined;
  }
}

export function readList<Part, Entity>(
  parts: readonly Part[] | null | undefined,
  read: Read<Part, number, Entity>,
): Entity[] {
  const entities: Entity[] = [];
  for (const [index, part] of (parts ?? []).entries()) {
    const entity = readPart(part, index, read);
    if (entity !== undefined) entities.push(entity);
  }
  return entities;
}

export function readMap<Part, Entity>(
  parts: Readonly<Record<string, Part>> | null | undefined,
  read: Read<Part, string, Entity>,
): Record<string, Entity> {
  const entities: Record<string, Entity> = {};
  for (const [key, part] of Object.entries(parts ?? {})) {
    const entity = readPart(part, key, read);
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
