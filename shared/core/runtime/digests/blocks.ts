/**
 * Digests are written out here: the phone's runtime has none, and browsers keep theirs from pages that came without
 * encryption.
 */

export const BLOCK_BYTES = 64;

/** The message, a one bit, zeros, and the message's length in bits at the end of the last block. */
export function padToBlocks(message: Uint8Array): DataView {
  const padded = new Uint8Array(Math.ceil((message.length + 9) / BLOCK_BYTES) * BLOCK_BYTES);
  padded.set(message);
  padded[message.length] = 0x80;
  const view = new DataView(padded.buffer);
  view.setUint32(padded.length - 8, (message.length * 8) / 2 ** 32);
  view.setUint32(padded.length - 4, message.length * 8);
  return view;
}
