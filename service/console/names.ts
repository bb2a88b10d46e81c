/*
 * Puts right the name of a person or a workspace from a posted console form. Both functions take
 * their fields through one reader that refuses blanks, look up what is meant, and stop with an
 * error before their one writing call. The console's POST handler therefore can say that nothing
 * was changed when it catches a refusal.
 */
import { idOf, typedDocuments } from '../documents/typedDocuments';
import type { DocumentStore } from '../documents/types';
import { notFound, Refusal } from '../http/refusal';
import type { Identity } from '../identity/types';
import { renamePerson } from '../projections/names';

type Services = { documents: DocumentStore; identity: Identity };

/**
 * Trims before it checks, so a field of mere spaces is refused like a missing one, and no name is
 * stored with spaces around it.
 */
function read(form: URLSearchParams, field: string): string {
  const text = form.get(field)?.trim();
  if (!text) throw new Refusal(400, 'MissingName');
  return text;
}

/** The app sends people who have mistyped their name to support, which puts it right here. */
export function correctPerson({ documents, identity }: Services, form: URLSearchParams): void {
  const address = read(form, 'address');
  // E-mail goes first, with the text as typed. For the phone number all but digits and plus signs
  // is dropped, so "+1 555-01 00" is sought as "+15550100".
  const account = identity.findByEmail(address) ?? identity.findByPhoneNumber(address.replace(/[^+\d]/g, ''));
  const store = typedDocuments(documents);
  // An account alone isn't enough: the name is written for a user in the documents, so that one
  // has to exist too.
  if (!account || !store.collection('users').get(account.userId)) throw notFound('User');
  const name = { firstName: read(form, 'firstName'), lastName: read(form, 'lastName') };
  renamePerson(store, account.userId, name, new Date());
}

export function correctWorkspace({ documents }: Services, form: URLSearchParams): void {
  const pools = typedDocuments(documents).collection('pools');
  const find = (name: string) => pools.find({ equal: { name }, limit: 1 })[0];
  const name = read(form, 'newName');
  const pool = find(read(form, 'name'));
  if (!pool) throw notFound('Pool');
  // Finds the pool itself as well, so a new name equal to the present one is also refused. Nothing
  // is awaited between this check and the update, so no other request can take the name in
  // between.
  if (find(name)) throw new Refusal(409, 'WorkspaceNameTaken');
  pools.update(idOf(pool), { name });
}
