/*
 * Decides whether a person may read a document, and which part of a user's document they get to
 * see. A table holds one predicate per collection, and each judges by the document's fields, by
 * the id in its path, or by both. What a predicate needs to know of the reader comes from `Person`
 * objects, which keep their lookups in memory between questions. A read goes from the path to its
 * collection, then to the rule, and then to the person; trimming the result is a separate step,
 * which doesn't ask again whether reading is allowed.
 */
import type { RawCollections } from 'shared/core/backend/raw';
import type { FieldsOf } from '../documents/typedDocuments';
import type { DocumentStore, ReadAccess, StoredDocument } from '../documents/types';
import { createPeople, type Person } from './people';

/** `id` is that of the document, or of the one above it for what lies in a collection of its own. */
type Rule<Fields> = (person: Person, fields: Fields, id: string) => boolean;

/**
 * `mayListenToAll` compares with this very function, so another rule that returns true for
 * everybody would not count as open to all.
 */
const anyone: Rule<unknown> = () => true;
const oneself: Rule<{ userId: string }> = (person, { userId }) => userId === person.userId;
const oneselfById: Rule<unknown> = (person, _, id) => id === person.userId;
/** What a room can't be shown or worked in without: guests read it too. */
const member: Rule<{ poolId: string }> = (person, { poolId }) => person.isIn(poolId);
/**
 * In the collections with this rule the document's own id is taken as the pool id, so the fields
 * aren't looked at.
 */
const memberById: Rule<unknown> = (person, _, poolId) => person.isIn(poolId);
const colleague: Rule<{ poolId: string }> = (person, { poolId }) => person.isColleagueIn(poolId);
const colleagueById: Rule<unknown> = (person, _, poolId) => person.isColleagueIn(poolId);
const roomReader: Rule<{ roomId: string }> = (person, { roomId }) => person.readsRoom(roomId);
const roomReaderById: Rule<unknown> = (person, _, roomId) => person.readsRoom(roomId);

/** Who reads the documents of each collection. Superadmins read them all, and nobody reads any other collection. */
const rules: { readonly [Name in keyof RawCollections | 'pools/*/poolPrivate']: Rule<FieldsOf<Name>> } = {
  'companies-projection-1n': anyone,
  dummy: anyone,
  identityProviders: anyone,
  'librarySchemas-projection-3n': anyone,
  'schemaLibraryTags-projection-1n': anyone,

  onboarding: oneselfById,
  userPoolsProjection: oneself,
  userUnreadPools: oneself,
  // The tests on pool roles need no lookup and come first; the last three may have to search the
  // documents. A guest of pool `a` sees its staff through the role test, but another guest of `a`
  // only through one of those three or as themselves. A missing role counts as staff here, as it
  // does in `ranksOf`.
  users: (person, { inPools = {} }, id) =>
    id === person.userId ||
    Object.entries(inPools).some(
      ([poolId, { role }]) => person.isColleagueIn(poolId) || (person.isIn(poolId) && role !== 'external'),
    ) ||
    person.isInRoomWith(id) ||
    person.hasLost(id) ||
    person.readsVisitor(id),

  pools: memberById,
  'pool-addons-1n': memberById,
  'daxiumLinkDetails-1n': memberById,
  forms: member,
  'schemas-projection-48': member,
  schemaTemplates: member,
  'reportTemplates-projection-36': member,

  'mapOverlays-projection-38': colleague,
  'poolAiDirectorySettings-projection-1n': colleagueById,
  'poolMemberPreview-1n': (person, fields, id) => oneself(person, fields, id) || colleague(person, fields, id),
  schemaViews: colleague,
  workflows: colleague,
  'planning-read-resource-1n': colleague,
  'planning-assignation-details-1n': (person, { poolId, userId, roomId, visibleFor }) => {
    // One's own work needs no more than membership of the pool: a guest sees it even without
    // reading its room.
    if (userId === person.userId) return person.isIn(poolId);
    if (!person.isColleagueIn(poolId)) return false;
    // With a room, the room alone decides, and the work's own `visibleFor` is ignored.
    if (roomId) return person.readsRoom(roomId);
    // A missing list opens the work to all colleagues, whereas an empty one matches nobody.
    return !visibleFor || person.isAmong({ poolId, visibleFor: new Set(visibleFor) });
  },
  'pools/*/poolPrivate': (person, _, poolId) => person.isAdministratorOf(poolId),

  rooms: roomReaderById,
  userRooms: roomReader,
  'roomCard-1n': (person, card, id) =>
    card.type === 'pool' ? roomReader(person, card, id) : oneself(person, card, id) && member(person, card, id),
  'roomSchemaVisibilities-projection-41': roomReaderById,
  'messages-projection-2n': roomReader,
  'miniMediasProjection-1n': roomReader,
  'flattenedDirectoryTree-1n': roomReader,
  'modularFolders-projection-2n': roomReader,
  'modularFolderHistory-1n': (person, { modularFolderId }) => person.readsRecord(modularFolderId),
};

/** Who belongs to other pools, and as what, is between them. */
function hideOtherPools(person: Person, document: StoredDocument): StoredDocument {
  const { inPools = {} } = document.fields as FieldsOf<'users'>;
  const entries = Object.entries(inPools);
  const shared = entries.filter(([poolId]) => person.isIn(poolId));
  // Handing back the same object spares a copy when there is nothing to hide.
  if (shared.length === entries.length) return document;
  // The document is copied rather than trimmed in place, since other readers may see more of it.
  // With `inPools` of `a` and `b`, a reader who is only in `a` gets `a`.
  return { ...document, fields: { ...document.fields, inPools: Object.fromEntries(shared) } };
}

const ruleByCollection = new Map(Object.entries(rules)) as ReadonlyMap<string, Rule<unknown>>;

function ruleOf(collection: string): Rule<unknown> | undefined {
  const [top, id, inner] = collection.split('/');
  return ruleByCollection.get(id === undefined ? collection : `${top}/*/${inner}`);
}

/** To be created before whoever listens to the documents: it learns of each commit first. */
export function createReadAccess(documents: DocumentStore): ReadAccess {
  const people = createPeople(documents);
  return {
    mayListen: (collection) => ruleOf(collection) !== undefined,
    mayListenToAll: (collection) => ruleOf(collection) === anyone,
    mayRead({ userId }, { path, fields }) {
      // For `pools/p1/poolPrivate/d1` the collection is `pools/p1/poolPrivate` and the rule gets
      // `p1`; for `rooms/r1` they are `rooms` and `r1`.
      const rule = ruleOf(path.slice(0, path.lastIndexOf('/')));
      const person = people.personOf(userId);
      // The test for a rule comes first, so that even a superadmin is refused where there is none.
      return rule !== undefined && (person.isSuperadmin || rule(person, fields, path.split('/')[1] ?? ''));
    },
    viewOf({ userId }, document) {
      const person = people.personOf(userId);
      const isWhole = person.isSuperadmin || document.path === `users/${userId}` || !document.path.startsWith('users/');
      return isWhole ? document : hideOtherPools(person, document);
    },
    // Gives the pool ids as one string, such as `a,b`. Roles are left out, because
    // `hideOtherPools` asks only whether the reader is in a pool.
    outlookOf: ({ userId }) => people.personOf(userId).poolIds.join(),
    whoseAccessChanged: people.whoseAccessChanged,
  };
}
