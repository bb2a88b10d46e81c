/*
 * Computes the 32-byte SHA-256 digest of a byte array. The constants are derived once, at load.
 * Each padded block is then expanded to 64 words and compressed into a state of eight words, which
 * is handed on to the next block.
 */
import { BLOCK_BYTES, padToBlocks } from './blocks';

/** The algorithm's constants are the first 32 bits after the point of the roots of the first primes. */
function takeRoots(count: number, root: (prime: number) => number): number[] {
  const primes: number[] = [];
  for (let candidate = 2; primes.length < count; candidate += 1) {
    if (primes.every((prime) => candidate % prime !== 0)) primes.push(candidate);
  }
  // Keeps the first 32 bits of the fraction: the square root of 2 is 1.41421…, which gives
  // 0x6a09e667. "| 0" turns values from 2 ** 31 up negative without changing their bits.
  return primes.map((prime) => ((root(prime) % 1) * 2 ** 32) | 0);
}

const initialState = takeRoots(8, Math.sqrt);
const roundConstants = takeRoots(64, Math.cbrt);

/**
 * Rotates to the right, whereas the function of this name for SHA-1 rotates to the left.
 */
const rotate = (word: number, bits: number) => (word >>> bits) | (word << (32 - bits));

function expand(view: DataView, offset: number): Int32Array {
  const words = new Int32Array(roundConstants.length);
  const at = (index: number) => words[index] ?? 0;
  for (let index = 0; index < words.length; index += 1) {
    if (index < 16) {
      words[index] = view.getInt32(offset + index * 4);
      continue;
    }
    const [early, late] = [at(index - 15), at(index - 2)];
    const first = rotate(early, 7) ^ rotate(early, 18) ^ (early >>> 3);
    const second = rotate(late, 17) ^ rotate(late, 19) ^ (late >>> 10);
    // Storing into the Int32Array wraps the sum to 32 bits.
    words[index] = at(index - 16) + first + at(index - 7) + second;
  }
  return words;
}

type State = readonly number[];

function compress(state: State, words: Int32Array): State {
  let [a = 0, b = 0, c = 0, d = 0, e = 0, f = 0, g = 0, h = 0] = state;
  for (const [index, word] of words.entries()) {
    const choice = (e & f) ^ (~e & g);
    const majority = (a & b) ^ (a & c) ^ (b & c);
    const first = h + (rotate(e, 6) ^ rotate(e, 11) ^ rotate(e, 25)) + choice + (roundConstants[index] ?? 0) + word;
    const second = (rotate(a, 2) ^ rotate(a, 13) ^ rotate(a, 22)) + majority;
    // The right side is evaluated completely before anything is assigned, so each word moves on
    // with its old value.
    [a, b, c, d, e, f, g, h] = [(first + second) | 0, a, b, c, (d + first) | 0, e, f, g];
  }
  // Builds a new array, which leaves the shared initial state intact for the next message.
  return [a, b, c, d, e, f, g, h].map((word, index) => (word + (state[index] ?? 0)) | 0);
}

export function sha256(message: Uint8Array): Uint8Array {
  const view = padToBlocks(message);
  let state: State = initialState;
  for (let offset = 0; offset < view.byteLength; offset += BLOCK_BYTES) state = compress(state, expand(view, offset));
  const digest = new DataView(new ArrayBuffer(32));
  // Without a further argument setInt32 writes big-endian, the byte order that the digest is
  // defined in.
  for (const [index, word] of state.entries()) digest.setInt32(index * 4, word);
  return new Uint8Array(digest.buffer);
}
