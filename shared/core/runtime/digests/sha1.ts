/*
 * Hashes the UTF-8 bytes of a text block by block. Each block is expanded to 80 words, which drive
 * 80 rounds over five working words; their result is added to the state from which the next block
 * starts.
 */
import { BLOCK_BYTES, padToBlocks } from './blocks';

/** Each serves for twenty rounds. */
const roundConstants = [0x5a827999, 0x6ed9eba1, 0x8f1bbcdc, 0xca62c1d6];

const rotate = (word: number, bits: number) => (word << bits) | (word >>> (32 - bits));

/**
 * Rounds 0 to 19 pick bits of c or d according to b, rounds 40 to 59 take the majority of the
 * three, and the others their parity.
 */
function mix(round: number, b: number, c: number, d: number): number {
  if (round < 20) return (b & c) | (~b & d);
  return round >= 40 && round < 60 ? (b & c) | (b & d) | (c & d) : b ^ c ^ d;
}

function expand(view: DataView, offset: number): number[] {
  const words = Array.from({ length: 16 }, (_, index) => view.getInt32(offset + index * 4));
  const back = (distance: number) => words.at(-distance) ?? 0;
  while (words.length < 80) words.push(rotate(back(3) ^ back(8) ^ back(14) ^ back(16), 1));
  return words;
}

/** The digest of a text in hexadecimal: a short name for what may be long, and no secret. */
export function sha1(text: string): string {
  const view = padToBlocks(new TextEncoder().encode(text));
  let state = [0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0];
  for (let offset = 0; offset < view.byteLength; offset += BLOCK_BYTES) {
    let [a = 0, b = 0, c = 0, d = 0, e = 0] = state;
    for (const [round, word] of expand(view, offset).entries()) {
      // The sum may exceed 32 bits but stays exact as a double; "| 0" below wraps it.
      const next = rotate(a, 5) + mix(round, b, c, d) + e + (roundConstants[Math.floor(round / 20)] ?? 0) + word;
      [a, b, c, d, e] = [next | 0, a, rotate(b, 30), c, d];
    }
    state = [a, b, c, d, e].map((word, index) => (word + (state[index] ?? 0)) | 0);
  }
  // ">>> 0" removes the sign and the padding keeps leading zeros, so the five words give 40
  // digits.
  return state.map((word) => (word >>> 0).toString(16).padStart(8, '0')).join('');
}
