/**
 * The most characters that the back end takes. It refuses what is longer, and with it all that somebody has written: fields
 * for such texts take no more.
 */
export const LONGEST_TEXTS = {
  /** Names, titles, addresses: they are copied to everybody who sees what they belong to. */
  shortText: 2000,
  /** Some twenty pages. */
  longText: 50_000,
} as const;

/** Of the id that a device gives a message. */
export const LONGEST_OPTIMISTIC_ID = 128;

/**
 * Gives the id of the message that comes with a folder's new file, from the file's place in the storage. No other place
 * begins like it: only the end is the name that people have given the file.
 */
export const toFiledMessageId = (storagePath: string) => storagePath.slice(0, LONGEST_OPTIMISTIC_ID);
