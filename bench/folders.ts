/*
 * Times the download of a folder of many files and reads the back end's peak memory for it.
 * `startSite` prepares a room with three empty folders, `fill` uploads files into one of them, and
 * `downloadFolder` asks for an address and reads it to the end. The time is set against one file
 * of the same total size, the memory against a folder with a tenth of the files.
 */
import { randomBytes } from 'node:crypto';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { type Caller, signIn } from '../testing/caller';
import { makeDocuments } from '../testing/makeDocuments';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

const FILE_BYTES = 500_000;

async function startSite(): Promise<{ backEnd: BackEnd; ann: Caller }> {
  const backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'acme' });
    make.makeUser({ id: 'ann', pools: { acme: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann'] });
    for (const id of ['large', 'small', 'one']) make.makeDirectory({ id, roomId: 'site' });
  });
  await backEnd.createAccount({ userId: 'ann' });
  return { backEnd, ann: await signIn(backEnd.url, await backEnd.customToken('ann')) };
}

async function ask<Result>(ann: Caller, name: string, payload: object): Promise<Result> {
  // `payload` comes last, so a `roomId` in it would win over `site`.
  const { status, result } = await ann.call(`v69-${name}`, { roomId: 'site', ...payload });
  if (status !== 200) throw new Error(`Refused: ${status}`);
  return result as Result;
}

/**
 * Three steps in this order: ask for places, put the bytes there, enter the files in the folder.
 * Names and places are matched by index, so the answer has to keep the order of `filenames`.
 */
async function fill(ann: Caller, directoryId: string, count: number, bytes = FILE_BYTES): Promise<void> {
  const filenames = Array.from({ length: count }, (_, number) => `${number}.pdf`);
  const targets = await ask<{ storagePath: string; uploadUrl: string }[]>(ann, 'createFolderUploadPaths', {
    filenames,
  });
  // Random bytes do not shrink when packed, so the size sent stays the size meant.
  const body = randomBytes(bytes);
  for (const { uploadUrl } of targets) await fetch(uploadUrl, { method: 'PUT', body });
  const files = targets.map(({ storagePath }, index) => ({ filename: filenames[index], storagePath }));
  await ask(ann, 'addDirectoryFiles', { directoryId, files });
}

/** As a browser does, which writes to the disk what has come. */
async function download(url: string): Promise<void> {
  const { body } = await fetch(url);
  // Drops each piece as it comes, so that 250 MB do not pile up here.
  for await (const _ of body ?? []);
}

async function downloadFolder(ann: Caller, directoryId: string): Promise<void> {
  await download((await ask<{ downloadUrl: string }>(ann, 'downloadDirectoryContent', { directoryId })).downloadUrl);
}

async function measureTime(): Promise<Comparison> {
  const { backEnd, ann } = await startSite();
  await fill(ann, 'large', 500);
  // 500 times 500,000 bytes: the 250 MB of the whole large folder in one file.
  await fill(ann, 'one', 1, 500 * FILE_BYTES);
  const directory = await backEnd.read('flattenedDirectoryTree-1n/one');
  const [file] = (directory?.files ?? []) as { downloadUrl: string }[];
  const [ours, bare]: [number[], number[]] = [[], []];
  const time = async (times: number[], work: () => Promise<void>) => {
    const startedAt = performance.now();
    await work();
    times.push(performance.now() - startedAt);
  };
  for (let round = 0; round < 9; round += 1) {
    await time(ours, () => downloadFolder(ann, 'large'));
    await time(bare, () => download(file?.downloadUrl ?? ''));
  }
  await backEnd.stop();
  return { ours: median(ours), bare: median(bare), goal: { times: 2 } };
}

async function measureMemory(): Promise<Comparison> {
  const { backEnd, ann } = await startSite();
  // Both folders are filled before the first reading, so uploads do not come between the two
  // peaks.
  await fill(ann, 'small', 50);
  await fill(ann, 'large', 500);
  const peaks: number[] = [];
  // The order counts: the first figure is taken as `bare` below, the second as `ours`.
  for (const directoryId of ['small', 'large']) {
    for (let round = 0; round < 3; round += 1) await downloadFolder(ann, directoryId);
    peaks.push(await backEnd.peakMemory());
  }
  await backEnd.stop();
  const [bare = Number.NaN, ours = Number.NaN] = peaks;
  return { ours, bare, unit: 'MB', goal: { times: 1.2 } };
}

export const measures: Measures = {
  'A folder of 500 files is downloaded (bare: one file of as many bytes)': measureTime,
  'What the back end takes for that at most (bare: for 50 files)': measureMemory,
};
