/*
 * Works through a stored list of new films and adds an mp4 copy to each message that needs one.
 * Ids come from the `newFilms` collection, at the start and then with each commit, and pass
 * through one queue in memory that a single loop empties. An entry leaves the collection only once
 * its film is dealt with, so whatever an ending service leaves there is queued again at the next
 * start. The returned function stops the work and the listening.
 */
import { randomUUID } from 'node:crypto';
import { readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { folderOfRoom } from '../callables/attachments';
import type { Database } from '../database';
import { idOf, type TypedDocuments } from '../documents/typedDocuments';
import type { FileStore } from '../files/types';
import { canConvertFilms, convertFilm, playsEverywhere } from './convertFilm';

type Stores = { documents: TypedDocuments; files: FileStore };

const messages = 'messages-projection-2n';

/**
 * Only the last extension goes: "site.old.mov" becomes "site.old.mp4", and "crane" becomes
 * "crane.mp4".
 */
const toMp4Name = (filename: string) => `${filename.replace(/\.\w+$/, '')}.mp4`;

/**
 * Gives the films in conversations a copy that every phone plays, where they need one: one film after the other, without
 * haste. What is under way when the service ends is done again after its next start.
 */
export function convertFilms({ documents, files }: Stores, transaction: Database['transaction']): () => void {
  const newFilms = documents.collection('newFilms');
  // Entries that an earlier run didn't get to delete.
  const waiting = newFilms.find().map(idOf);
  let isBusy = false;
  const ending = new AbortController();
  const { signal } = ending;

  // Asked before the conversion and again after it, since the message may be deleted or changed
  // during the minutes between.
  const findFilm = (id: string) => {
    const message = documents.collection(messages).get(id)?.fields;
    return message?.type === 'video' && !message.deletedAt && !message.attachment.converted ? message : undefined;
  };

  function show(id: string, storagePath: string, filename: string): void {
    const film = findFilm(id);
    // Removed meanwhile.
    if (!film) {
      // No message will lead to the copy, so it must not stay in the store.
      files.delete(storagePath);
      return;
    }
    const converted = { mp4: { filename, downloadUrl: files.downloadUrl(storagePath) } };
    const attachment = { ...film.attachment, converted };
    documents.collection(messages).update(id, { attachment, updatedAt: new Date() });
  }

  async function convert(id: string): Promise<void> {
    const film = findFilm(id);
    const storagePath = film && files.findByDownloadUrl(new URL(film.attachment.original.downloadUrl));
    // Returning here counts as done: `convertAll` then deletes the entry, and the film isn't
    // looked at again.
    if (!storagePath || !files.exists(storagePath) || (await playsEverywhere(files.localPath(storagePath)))) return;
    const copy = join(tmpdir(), `${randomUUID()}.mp4`);
    try {
      await convertFilm(files.localPath(storagePath), copy, signal);
      const filename = toMp4Name(film.attachment.original.filename);
      const target = files.createUploadTarget(folderOfRoom(film.roomId), filename).storagePath;
      await files.write(target, await readFile(copy));
      // After an abort the message stays as it is, and so does the entry, so that the next start
      // repeats the film.
      if (!signal.aborted) transaction(() => show(id, target, filename));
    } finally {
      // With `force`, a copy that was never begun is no error, which would otherwise hide the real
      // one.
      await rm(copy, { force: true });
    }
  }

  async function convertAll(): Promise<void> {
    // Set before the first await, so that a commit arriving meanwhile can't start a second loop.
    isBusy = true;
    const isAble = await canConvertFilms();
    if (!isAble) console.warn('Films stay as they came: there is no ffmpeg to convert them');
    // Ids that are pushed during the loop are taken by it as well.
    for (let id = waiting.shift(); id !== undefined && !signal.aborted; id = waiting.shift()) {
      try {
        if (isAble) await convert(id);
      } catch (error) {
        // The abort itself makes the conversion fail. That is no fault of the film, so its entry
        // stays.
        if (signal.aborted) return;
        // When a program fails, the message's first line holds the command and the next ones what
        // the program said. The second line is therefore logged, or the only one if there is no
        // other.
        console.error(
          `The film of ${id} can't be converted:`,
          String((error as Error).message)
            .split('\n', 2)
            .at(-1),
        );
      }
      // Reached after a failure too, so a film that can't be converted isn't tried again at every
      // start.
      if (!signal.aborted) newFilms.delete(id);
    }
    // Nothing is awaited between finding the queue empty and this line, so no id can slip in
    // unnoticed.
    isBusy = false;
  }

  const begin = () => {
    if (waiting.length === 0 || isBusy) return;
    convertAll().catch((error: unknown) => {
      // What can't be noted as done, on a full disk say, is left for the next start.
      console.error('A film is left to convert', error);
      // Lets the next commit go on with the ids that still wait.
      isBusy = false;
    });
  };
  begin();
  const stopListening = documents.onCommit((changes) => {
    // A deletion has no `after`, so the loop's own deletions don't queue their films again.
    for (const { path, after } of changes) if (after && path.startsWith('newFilms/')) waiting.push(idOf(after));
    begin();
  });
  return () => {
    // Comes first, so that the running conversion is stopped and nothing more is noted as done.
    ending.abort();
    stopListening();
  };
}
