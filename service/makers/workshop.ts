import type { CollectionName, FieldsOf, TypedDocuments } from '../documents/typedDocuments';

/** A stored document together with its id. */
export type Made<Name extends CollectionName> = { readonly id: string } & FieldsOf<Name>;

export type Workshop = {
  readonly documents: TypedDocuments;
  /** "room-1", "room-2" … */
  createId(kind: string): string;
  /** Each thing is made a second after the one before. */
  now(): Date;
};

export function createWorkshop(documents: TypedDocuments, startAt: Date): Workshop {
  const counts = new Map<string, number>();
  let time = startAt.getTime();
  return {
    documents,
    createId(kind) {
      const count = (counts.get(kind) ?? 0) + 1;
      counts.set(kind, count);
      return `${kind}-${count}`;
    },
    now() {
      time += 1000;
      return new Date(time);
    },
  };
}
