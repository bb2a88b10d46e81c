import type { FileStat, UploadOptions } from './contract';
import { TransferError } from './transferError';

/** Less than that is sent again sooner than asked about. */
const shortestBytes = 1024 * 1024;
/** It has to lie in the memory. */
export const pieceBytes = 4 * 1024 * 1024;

/** Whether the address takes a file in pieces, and the file is long enough for a network to break off on the way. */
export const goesInPieces = (url: string, size: number) =>
  size > shortestBytes && new URL(url).searchParams.has('pieces');

export type Piece = { start: number; end: number; url: string; contentRange: string };

/**
 * Goes on where an earlier try broke off, also one to another address or before a restart. `send` gives back the text of
 * the answer, which is empty once the whole file has arrived.
 */
export async function sendInPieces(
  path: string,
  { size, modifiedAt }: FileStat,
  address: string,
  { onProgress, signal, madeFrom }: UploadOptions,
  send: (piece: Piece) => Promise<string>,
): Promise<void> {
  const name = madeFrom ?? `${path.slice(path.lastIndexOf('/') + 1)} ${modifiedAt}`;
  const url = `${address}&file=${encodeURIComponent(name)}`;
  let answer = await send({ start: 0, end: 0, url, contentRange: `bytes */${size}` });
  while (answer) {
    // Between two pieces nothing else hears of it.
    if (signal?.aborted) throw new TransferError('network', 'The upload was taken back.');
    const start: number = JSON.parse(answer).received;
    onProgress?.(start / size);
    const end = Math.min(start + pieceBytes, size);
    try {
      answer = await send({ start, end, url, contentRange: `bytes ${start}-${end - 1}/${size}` });
    } catch (error) {
      // The address was good a moment ago, so its time is over. The next try gets another.
      if (!(error instanceof TransferError && error.status === 403)) throw error;
      throw new TransferError('network', 'The upload took longer than its address holds.', undefined, { cause: error });
    }
  }
}
