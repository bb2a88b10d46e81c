import type { RawCollections, RawText, RawUserMessage, Stored } from 'shared/core/backend/raw';
import type { DocumentStore, Fields, Filter, Query, StoredDocument, Value } from './types';

/** No client listens to these. */
type OwnCollections = {
  /**
   * By the key in their links. They let people join the pool as a colleague, or one of its rooms as a colleague or as a
   * guest: whoever could read them could join anything.
   */
  invitations: {
    readonly poolId: string;
    readonly roomId?: string;
    readonly isForGuests: boolean;
    readonly createdBy?: string;
  };
  /** Of people whom somebody else took out of a place, a pool or a room, or made a guest there. */
  exclusions: { readonly placeId: string; readonly userId: string };
  /** Reports that were made for somebody to download. */
  reportFiles: { readonly storagePath: string; readonly createdAt: Date };
  /** On records of a room, for somebody who is to get them by mail and has yet to. */
  unsentReports: {
    readonly poolId: string;
    readonly roomId: string;
    readonly schemaId: string;
    readonly recordIds: readonly string[];
    readonly templateId: string;
    readonly asPdf: boolean;
    readonly to: string;
    readonly userId: string;
  };
  /** Of people who have left a room, or write there without being in it. What they said keeps their names. */
  visitors: { readonly roomId: string; readonly userId: string };
  /** Large rooms, some of whose members have yet to see on their cards what was changed. */
  outdatedRooms: { readonly roomId: string };
  /** Rooms of which some records, or some of the planning, have yet to show a change. */
  outdatedContents: { readonly roomId: string };
  /** Rooms that are gone, but for some of what lay in them. */
  deletedRooms: { readonly roomId: string };
  /** People whose account is gone, and who have yet to leave some of their rooms. */
  deletedUsers: { readonly userId: string };
  /** By the id of their message. Not every phone plays them yet. */
  newFilms: { readonly roomId: string };
  /** Messages in large rooms, of which some members have yet to be notified. */
  unannouncedMessages: {
    readonly roomId: string;
    readonly senderId: string;
    readonly type: RawUserMessage['type'];
    readonly text: Stored<RawText>;
  };
};
type Collections = RawCollections & OwnCollections;

export type CollectionName = keyof Collections;
export type FieldsOf<Name extends CollectionName> = Stored<Collections[Name]>;
export type TypedDocument<Name extends CollectionName> = Omit<StoredDocument, 'fields'> & {
  readonly fields: FieldsOf<Name>;
};

type TypedQuery<Name extends CollectionName> = Omit<Query, 'collection'> & {
  /** Fields that must have just these values, besides what `where` asks. */
  equal?: Partial<FieldsOf<Name>>;
};

export interface TypedCollection<Name extends CollectionName> {
  get(id: string): TypedDocument<Name> | undefined;
  find(query?: TypedQuery<Name>): TypedDocument<Name>[];
  set(id: string, fields: FieldsOf<Name>): TypedDocument<Name>;
  /** Replaces top-level fields of an existing document; a field given as undefined is removed. */
  update(id: string, changes: Partial<FieldsOf<Name>>): TypedDocument<Name>;
  delete(id: string): void;
}

export interface ReadableDocuments {
  collection<Name extends CollectionName>(name: Name): Pick<TypedCollection<Name>, 'get' | 'find'>;
}

export interface TypedDocuments extends ReadableDocuments {
  collection<Name extends CollectionName>(name: Name): TypedCollection<Name>;
  /** Messages of a room in which all the words may stand. See the store. */
  searchMessages(roomId: string, words: readonly string[]): Iterable<TypedDocument<'messages-projection-2n'>>;
  onCommit: DocumentStore['onCommit'];
}

/** The document store, with each collection's documents in the form that the client reads. */
export function typedDocuments(documents: DocumentStore): TypedDocuments {
  return {
    collection<Name extends CollectionName>(name: Name) {
      const pathOf = (id: string) => `${name}/${id}`;
      const collection: TypedCollection<Name> = {
        get: (id) => documents.get(pathOf(id)) as TypedDocument<Name> | undefined,
        find: ({ equal, where, ...query } = {}) =>
          documents.find({ ...query, collection: name, where: both(equal, where) }) as TypedDocument<Name>[],
        set: (id, fields) => documents.set(pathOf(id), fields as Fields) as TypedDocument<Name>,
        update: (id, changes) => documents.update(pathOf(id), changes as Fields) as TypedDocument<Name>,
        delete: (id) => documents.delete(pathOf(id)),
      };
      return collection;
    },
    searchMessages: (roomId, words) =>
      documents.searchWords(roomId, words) as Iterable<TypedDocument<'messages-projection-2n'>>,
    onCommit: documents.onCommit,
  };
}

function both(equal: object = {}, where: Filter | undefined): Filter | undefined {
  const filters = Object.entries(equal).map(
    ([field, value]): Filter => ({ kind: 'field', field: [field], operator: '==', value: value as Value }),
  );
  if (where) filters.push(where);
  return filters.length > 1 ? { kind: 'all', filters } : filters[0];
}

export const idOf = ({ path }: Pick<StoredDocument, 'path'>) => path.slice(path.lastIndexOf('/') + 1);

/** Stands where there is none: the parent of a top folder, the reader of a card that is nobody's, the last message read by a newcomer. */
export const nullId = '00000000000000000000';

/** Of a person's membership of a pool, and of their settings there. */
export const poolMemberId = (poolId: string, userId: string) => `${poolId}@${userId}`;

export const exclusionId = (placeId: string, userId: string) => `${placeId}@${userId}`;

/** Of a member's view of a room, and of their card of it. The card for everyone else has `nullId` as its user. */
export const roomMemberId = (roomId: string, userId: string) => `${roomId}@${userId}`;
