/*
 * Answers the search in the list of rooms from memory. The cards of a pool and owner are kept as
 * slim entries once they have been read, and follow each commit from then on. A search gathers the
 * lists that its visibility asks for, filters them by its own conditions, by access and by the
 * cursors, sorts and cuts them, and reads the full cards of those that are left. Calls with the
 * same documents object share the lists.
 */
import type { RawRoomCard, Stored } from 'shared/core/backend/raw';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition/searchText';
import { z } from 'zod';
import type { TypedDocuments } from '../../documents/typedDocuments';
import { type FieldsOf, nullId } from '../../documents/typedDocuments';
import { forbidden } from '../../http/refusal';
import { documentId, listOf, shortText } from '../payloads';
import { findPoolMember, isGranted, isSuperadmin } from '../rights';
import type { CallContext } from '../types';

/**
 * Where a card stands in the sorted list. The time alone would not do, as several rooms may have
 * had their last event in the same millisecond.
 */
const cursor = z.object({ id: shortText, lastEventAt: z.iso.datetime() });

export const roomCardSearch = z.object({
  poolId: documentId,
  filters: z.object({
    visibility: z.enum(['member', 'all', 'superadmin']),
    readingStatus: z.enum(['all', 'read', 'unread']),
    statusId: shortText.optional(),
    labelIds: listOf(shortText),
    responsibleId: shortText.optional(),
    showArchived: z.boolean(),
    searchText: shortText.optional(),
  }),
  startAfter: cursor.optional(),
  endBefore: cursor.optional(),
  limit: z.int().min(1).max(200),
});

type Search = z.infer<typeof roomCardSearch>;
type Card = Stored<RawRoomCard>;

/** A card without what only its row shows, and with its title as texts are compared. */
type Entry = Omit<Card, 'properties' | 'lastMessageInfo'> & { searchedTitle: string };

function toEntry({ properties, lastMessageInfo, ...card }: Card): Entry {
  return { ...card, searchedTitle: normalizeTextForSearch(card.title) };
}

/**
 * The cards of those who have searched, by pool and owner. Reading ten thousand documents takes half a second, which is
 * too long for each letter that somebody types.
 */
function createCardLists(documents: TypedDocuments) {
  const lists = new Map<string, Map<string, Entry>>();
  const keyOf = (poolId: string, userId: string) => `${poolId}/${userId}`;
  // A list that nobody has asked for yet is passed over here: its first search reads it whole from
  // the documents.
  documents.onCommit((changes) => {
    for (const { path, before, after } of changes) {
      if (!path.startsWith('roomCard-1n/')) continue;
      // A deleted card has no state after the commit, but the one before still tells whose list
      // loses it.
      const card = (after ?? before)?.fields as FieldsOf<'roomCard-1n'>;
      const list = lists.get(keyOf(card.poolId, card.userId));
      if (after) list?.set(card.id, toEntry(card));
      else list?.delete(card.id);
    }
  });

  return (poolId: string, userId: string): Iterable<Entry> => {
    const key = keyOf(poolId, userId);
    const known = lists.get(key);
    // A live view of the map, not a copy: readCards spreads it at once, before another commit can
    // change it.
    if (known) return known.values();
    const cards = documents.collection('roomCard-1n').find({ equal: { poolId, userId } });
    const list = new Map(cards.map(({ fields }) => [fields.id, toEntry(fields)]));
    // Anybody may ask for any pool: what isn't there is no reason to remember the question.
    if (list.size > 0) lists.set(key, list);
    return list.values();
  };
}

const listsOf = new WeakMap<TypedDocuments, ReturnType<typeof createCardLists>>();

function readCards({ documents, user }: CallContext, { poolId, filters }: Search): Entry[] {
  const readList = listsOf.get(documents) ?? createCardLists(documents);
  listsOf.set(documents, readList);
  // The cards under nullId belong to no single person. With "all" a room can thus come up twice,
  // by the caller's own card and by the shared one.
  const owners = { member: [user.userId], all: [user.userId, nullId], superadmin: [nullId] }[filters.visibility];
  return owners.flatMap((userId) => [...readList(poolId, userId)]);
}

/** Whether people who are not in a room may see it. */
function createAccessTest(context: CallContext, poolId: string): (card: Entry) => boolean {
  if (isSuperadmin(context)) return () => true;
  // Somebody outside the pool gets an empty list instead of a refusal.
  if (!findPoolMember(context, poolId, context.user.userId)) return () => false;
  const allowed = {
    private: false,
    pool: isGranted(context, poolId, 'Members.view'),
    administrator: isGranted(context, poolId, 'Members.roles'),
  };
  // The grants were looked up once above, so testing thousands of cards reads no more documents.
  return ({ type, visibility }) => type === 'member' || allowed[visibility];
}

/** Like the list that the app keeps live, with a text that has to be in the title. */
function createFilterTest({ filters }: Search): (card: Entry) => boolean {
  const { visibility, readingStatus, statusId, labelIds, responsibleId, showArchived, searchText } = filters;
  // Titles are normalized as well, so "ecluse" finds "Écluse 1".
  const text = normalizeSoughtText(searchText);
  const isArchiveShown = ({ archived, isArchivedForAll }: Entry) => {
    if (showArchived) return archived;
    // With both cards of a room the app sees that its member has archived it.
    return !isArchivedForAll && (visibility === 'all' || !archived);
  };
  // Pinned cards are left out whatever the filters say. One common label is enough: ["site",
  // "office"] finds a card that has just "site".
  return (card) =>
    card.searchedTitle.includes(text) &&
    !card.pinned &&
    (visibility === 'superadmin' || !card.isPoolCardForPrivateRoom) &&
    (readingStatus === 'all' || card.unread === (readingStatus === 'unread')) &&
    isArchiveShown(card) &&
    (labelIds.length === 0 || card.labelIds.some((labelId) => labelIds.includes(labelId))) &&
    (!responsibleId || card.responsibleId === responsibleId) &&
    (!statusId || card.statusId === statusId);
}

type Place = Pick<Card, 'id' | 'lastEventAt'>;

/**
 * At the same time the greater id comes first: "b" before "a". The result is never 0, not even for
 * a card and itself, which is why isBetween compares the ids beforehand.
 */
const compareLatestFirst = (one: Place, other: Place) =>
  Number(other.lastEventAt) - Number(one.lastEventAt) || (one.id < other.id ? 1 : -1);

/**
 * The times are compared as numbers, and Number() of an ISO text would be NaN.
 */
const toPlace = ({ id, lastEventAt }: z.infer<typeof cursor>) => ({ id, lastEventAt: new Date(lastEventAt) });

export function findRoomCards(context: CallContext, search: Search): Card[] {
  const { poolId, filters, limit } = search;
  if (filters.visibility === 'superadmin' && !isSuperadmin(context)) throw forbidden();
  const isShown = createAccessTest(context, poolId);
  const isWanted = createFilterTest(search);
  const start = search.startAfter && toPlace(search.startAfter);
  const end = search.endBefore && toPlace(search.endBefore);
  const isBetween = (card: Entry) =>
    (!start || (card.id !== start.id && compareLatestFirst(start, card) < 0)) &&
    (!end || (card.id !== end.id && compareLatestFirst(card, end) < 0));

  const cards = context.documents.collection('roomCard-1n');
  // Sorting comes before cutting, so that the limit keeps the latest. At most that many full cards
  // are read, and one that isn't found drops out.
  return readCards(context, search)
    .filter((card) => isWanted(card) && isShown(card) && isBetween(card))
    .sort(compareLatestFirst)
    .slice(0, limit)
    .flatMap(({ id }) => cards.get(id)?.fields ?? []);
}
