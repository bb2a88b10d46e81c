import { createHash, randomInt } from 'node:crypto';

const characters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
const length = 20;

/** An id in the form that the document database gives its own. */
export const createId = (): string => Array.from({ length }, () => characters[randomInt(characters.length)]).join('');

/** Always the same for one text: what is asked for again is found by it. */
export const deriveId = (text: string): string =>
  [...createHash('sha256').update(text).digest().subarray(0, length)]
    .map((byte) => characters[byte % characters.length])
    .join('');
