import { storage } from 'platform/storage';
import { PromiseQueue } from '../../runtime/promiseQueue';
import { discardFile } from './discardFile';

const STORAGE_KEY = 'StagedFiles';

/** In milliseconds. Until then, another window of the app may still show them. */
const LONGEST_WAIT = 24 * 60 * 60 * 1000;

/** When each file was last known to wait, by its path. */
type Notes = Record<string, number>;
type Note = [path: string, at: number];

const queue = new PromiseQueue();

/** The notes only save room: nobody has to care when they fail. */
const keepBooks = (work: () => Promise<void>): Promise<void> =>
  queue.queue(work).catch((error) => console.error('Cannot note which files wait to be sent', error));

const readNotes = async () => Object.entries((await storage.getItem<Notes>(STORAGE_KEY)) ?? {});

/** A full phone takes no new notes: then it rather keeps a file for nothing than deletes one that is being sent. */
async function writeNotes(notes: readonly Note[]): Promise<void> {
  await storage.removeItem(STORAGE_KEY);
  if (notes.length > 0) await storage.setItem(STORAGE_KEY, Object.fromEntries(notes));
}

/**
 * Buckets end with the app, and with whoever signs out. So the device remembers which files went into one: those that
 * nobody has sent or thrown away are deleted when others come.
 */
export const stagedFiles = {
  add: (added: readonly string[], waiting: readonly string[]): Promise<void> =>
    keepBooks(async () => {
      const now = Date.now();
      const notes = (await readNotes()).map(([path, at]): Note => [path, waiting.includes(path) ? now : at]);
      const isAbandoned = ([, at]: Note) => now - at > LONGEST_WAIT;
      await writeNotes([...notes.filter((note) => !isAbandoned(note)), ...added.map((path): Note => [path, now])]);
      for (const [path] of notes.filter(isAbandoned)) await discardFile(path);
    }),

  /** Nobody needs them any more, except an app that they were just shared with. */
  leave: (paths: readonly string[]): Promise<void> =>
    keepBooks(async () => writeNotes([...(await readNotes()), ...paths.map((path): Note => [path, Date.now()])])),
  /** They belong to whoever brings them to their place. */
  release: (paths: readonly string[]): Promise<void> =>
    keepBooks(async () => writeNotes((await readNotes()).filter(([path]) => !paths.includes(path)))),
};
