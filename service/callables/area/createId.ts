import { randomInt } from 'node:crypto';

const characters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
const length = 20;

/** An id in the form that the document database gives its own. */
export const createId = (): string => Array.from({ length }, () => characters[randomInt(characters.length)]).join('');
