/*
 * Runs as a process that a test steers by messages, each a command and its value. Snapshots of the
 * watched query go back as Seen: the names, and whether they came from the server or the phone's
 * own cache.
 */
import { documentDatabase } from 'platform/documents';
import { identity } from 'platform/identity';

/** The platform's way to the documents, in the hands of a test. */

export type Seen = { names: readonly string[]; isConfirmed: boolean };

const commands = {
  signIn: (customToken: string) => identity.signInWithCustomToken(customToken),
  signOut: () => identity.signOut(),
  watch() {
    documentDatabase.watchQuery(
      {
        collection: 'dummy',
        filters: [
          { field: 'kind', operator: '==', value: 'drill' },
          { field: 'price', operator: '>', value: 5 },
        ],
      },
      {
        next: ({ docs, metadata }) =>
          process.send?.({
            names: docs.map((document) => String(document.data()?.name)),
            isConfirmed: !metadata.fromCache,
          } satisfies Seen),
        includeMetadataChanges: true,
      },
    );
  },
};
export type Command = keyof typeof commands;

process.on('disconnect', () => process.exit());
/**
 * Commands run one after another on this chain, so a watch told right after signIn starts once the
 * sign-in is done.
 */
let last: Promise<unknown> = Promise.resolve();
process.on('message', ([command, value]: [Command, string]) => {
  last = last.then((): unknown => commands[command](value));
});
