import { randomBytes } from 'node:crypto';
import { createReadStream, statSync } from 'node:fs';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import * as zlib from 'node:zlib';
import { Zip, ZipPassThrough } from 'fflate';
import type { Database } from '../database';
import { notFound, Refusal } from '../http/refusal';
import { findFile } from '../http/sendFile';
import type { Area } from '../http/types';
import { encodeForHeader, toFolderSegment, toStemAndExtension } from './names';
import type { ArchivedFile, ArchivedFolder } from './types';

type Archive = { name: string; files: readonly ArchivedFile[] };

const areaPath = '/archives/';
/** So long a download may begin, also once more after it broke off. */
const LIFETIME_MS = 60 * 60 * 1000;
/** What the format can count, with room for the names. */
const LARGEST_BYTES = 4_000_000_000;
const PART_BYTES = 256 * 1024;

/**
 * Two photos of one name would become one when they are unpacked, also where a system takes "A" for "a". Gives the
 * function that finds each its name in one folder.
 */
function createNaming() {
  const taken = new Set<string>();
  /** Where counting goes on: phones give thousands of photos one name. */
  const nextNumbers = new Map<string, number>();
  return (stem: string, extension = '') => {
    const wanted = `${stem}/${extension}`.toLowerCase();
    let name = stem + extension;
    let number = nextNumbers.get(wanted) ?? 2;
    for (; taken.has(name.toLowerCase()); number += 1) name = `${stem} (${number})${extension}`;
    nextNumbers.set(wanted, number);
    taken.add(name.toLowerCase());
    return name;
  };
}

/** With their paths in the archive. */
function nameApart(files: readonly ArchivedFile[], folders: readonly ArchivedFolder[] = [], path = ''): ArchivedFile[] {
  const findName = createNaming();
  const named = files.map((file) => ({ ...file, filename: path + findName(...toStemAndExtension(file.filename)) }));
  const below = folders.flatMap((folder) => nameApart(folder.files, [], `${findName(toFolderSegment(folder.name))}/`));
  return [...named, ...below];
}

/** Node's checksum takes a tenth of the time that the library's own does, which would be half of a download. */
function createEntry(filename: string): ZipPassThrough {
  const entry = new ZipPassThrough(filename);
  // Node 20 has it since its fifteenth minor version.
  if (!zlib.crc32) return entry;
  entry.size = 0;
  entry.crc = 0;
  entry.push = (part: Uint8Array<ArrayBuffer>, isLast = false) => {
    entry.size += part.length;
    entry.crc = zlib.crc32(part, entry.crc);
    entry.ondata(null, part, isLast);
  };
  return entry;
}

/** Part by part, each made when the one before has left. Photos and films are as small as they get already. */
async function* pack(files: readonly ArchivedFile[], localPath: (storagePath: string) => string) {
  const parts: Uint8Array[] = [];
  const zip = new Zip((error, part) => {
    if (error) throw error;
    parts.push(part);
  });
  for (const { filename, storagePath, createdAt } of files) {
    const path = localPath(storagePath);
    // Its message may have been removed meanwhile.
    if (!(await findFile(path))) continue;
    const entry = createEntry(filename);
    entry.mtime = new Date(createdAt);
    zip.add(entry);
    for await (const part of createReadStream(path, { highWaterMark: PART_BYTES })) {
      entry.push(part);
      yield* parts.splice(0);
    }
    entry.push(new Uint8Array(0), true);
  }
  zip.end();
  yield* parts;
}

/** Several files as one, for the phone's browser, which knows no token: whoever has the address gets it, for an hour. */
export function createArchives(database: Database, publicUrl: string, localPath: (storagePath: string) => string) {
  database.exec(`
    CREATE TABLE IF NOT EXISTS file_archives (key TEXT PRIMARY KEY, content TEXT NOT NULL, expires INTEGER NOT NULL)`);
  const select = database.prepare<{ content: string }>(
    'SELECT content FROM file_archives WHERE key = ? AND expires > ?',
  );
  const insert = database.prepare('INSERT INTO file_archives VALUES (?, ?, ?)');
  const forget = database.prepare('DELETE FROM file_archives WHERE expires <= ?');

  function findArchive(key: string): Archive {
    const found = select.get(key, Date.now());
    if (!found) throw notFound('Archive');
    return JSON.parse(found.content) as Archive;
  }

  const area: Area = {
    path: areaPath,
    async handle({ request, response, url }) {
      if (request.method !== 'GET' && request.method !== 'HEAD') throw new Refusal(405, 'MethodNotAllowed');
      const { name, files } = findArchive(url.pathname.slice(areaPath.length));
      response.writeHead(200, {
        'content-type': 'application/zip',
        'content-disposition': `attachment; filename*=UTF-8''${encodeForHeader(name)}`,
        'cache-control': 'no-store',
      });
      if (request.method === 'HEAD') response.end();
      else await pipeline(Readable.from(pack(files, localPath)), response);
    },
  };

  return {
    area,
    /** Belongs to the transaction in which it is called. */
    create(name: string, files: readonly ArchivedFile[], folders?: readonly ArchivedFolder[]): string {
      const named = nameApart(files, folders);
      const sizeOf = ({ storagePath }: ArchivedFile) =>
        statSync(localPath(storagePath), { throwIfNoEntry: false })?.size ?? 0;
      const size = named.reduce((sum, file) => sum + sizeOf(file), 0);
      if (size > LARGEST_BYTES) throw new Refusal(413, 'TooLarge', 'The files are too large for one archive');
      const now = Date.now();
      const key = randomBytes(24).toString('base64url');
      const archive: Archive = { name, files: named };
      forget.run(now);
      insert.run(key, JSON.stringify(archive), now + LIFETIME_MS);
      return `${publicUrl}${areaPath}${key}`;
    },
  };
}
