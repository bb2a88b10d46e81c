/*
 * Keeps KML files as overlays on a workspace's maps. Adding has two stages: `prepare` checks the
 * right and the content and writes the file, then `run` stores the document that points to it. The
 * document holds the file's download address and not its storage path, so deleting has to find the
 * file by that address.
 */
import type { MapOverlayCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { Refusal } from '../http/refusal';
import { documentId, latelyAddedRequestId, shortText } from './payloads';
import { requireGranted } from './rights';
import { prepared, serve } from './serve';
import type { UploadedPart } from './types';

/**
 * The whole text is the name of the collection under which overlays are stored; with another one,
 * those already stored would no longer be found.
 */
const mapOverlays = 'mapOverlays-projection-38';
const folderOf = (poolId: string) => `pools/${poolId}/overlays`;

/** A phone has to read and draw all of it. */
const mostBytes = 10_000_000;

/** Many programs zip such files, which the app's maps can't read. */
function requireKml({ content }: UploadedPart): void {
  // Exactly 10,000,000 bytes still pass; one more is refused.
  if (content.length > mostBytes) throw new Refusal(413, 'TooLarge');
  // Zip archives begin with the letters `PK`. Latin-1 turns each byte into one character, so this
  // compares just the first two bytes.
  if (content.toString('latin1', 0, 2) === 'PK') throw new Refusal(415, 'ZippedOverlay', 'Unpack the file first');
  // Looks for the opening tag in the first 4096 bytes, with or without a prefix: `<kml>` and
  // `<kml:kml xmlns=` pass, `<kmlx>` does not. A tag that comes later than that is not seen.
  if (!/<(\w+:)?kml[\s>]/i.test(content.toString('utf8', 0, 4096))) throw new Refusal(415, 'UnreadableOverlay');
}

export const mapOverlayCallables = serve<keyof MapOverlayCalls>({
  addMapOverlay: prepared({
    payload: z.object({ requestId: latelyAddedRequestId, poolId: documentId, name: shortText }),
    isOncePerRequestId: true,
    async prepare(context, { poolId }) {
      // Comes before the file is looked at, so that nothing is written for somebody without the
      // right.
      requireGranted(context, poolId, 'Schema.edit');
      const [file] = context.parts;
      if (!file) throw new Refusal(400, 'MissingFile');
      requireKml(file);
      const { storagePath } = context.files.createUploadTarget(folderOf(poolId), file.filename);
      await context.files.write(storagePath, file.content);
      return { filename: file.filename, storagePath };
    },
    run(context, { poolId, name }, { filename, storagePath }) {
      // Asked a second time, as the right may have been taken away while the file was being
      // written.
      requireGranted(context, poolId, 'Schema.edit');
      const { documents, files, createId, now } = context;
      const file = { filename, downloadUrl: files.downloadUrl(storagePath) };
      documents.collection(mapOverlays).set(createId(), { poolId, name, file, updatedAt: now });
    },
  }),

  deleteMapOverlay: {
    payload: z.object({ mapOverlayId: documentId }),
    run(context, { mapOverlayId }) {
      const { documents, files, now } = context;
      const overlay = documents.collection(mapOverlays).get(mapOverlayId)?.fields;
      // Whoever deletes what is gone already has what they want, above all after a lost answer.
      if (!overlay) return { updatedAt: now };
      // The payload names no workspace, so the right is asked for in the one the overlay belongs
      // to. This is why the overlay is read first.
      requireGranted(context, overlay.poolId, 'Schema.edit');
      documents.collection(mapOverlays).delete(mapOverlayId);
      const storagePath = files.findByDownloadUrl(new URL(overlay.file.downloadUrl));
      // If no file is found at the address, the overlay is still gone and the call succeeds.
      if (storagePath) files.delete(storagePath);
      return { updatedAt: now };
    },
  },
});
