/*
 * Stores a new name with the user and copies its joined form into each planning line found for
 * that user.
 */
import { idOf, type TypedDocuments } from '../documents/typedDocuments';

type Name = { firstName: string; lastName: string };

/** Calls a person by another name, in the planning too. */
export function renamePerson({ collection }: TypedDocuments, userId: string, name: Name, updatedAt: Date): void {
  const username = `${name.firstName} ${name.lastName}`;
  // `writeText` takes the names of mentions from `username`, so it must change together with its
  // two parts.
  collection('users').update(userId, { ...name, username });
  for (const line of collection('planning-read-resource-1n').find({ equal: { userId } })) {
    collection('planning-read-resource-1n').update(idOf(line), { name: username, updatedAt });
  }
}
