/** Texts that can't stand in an address or a path as one segment are made to. */
export const toSegment = (filename: string) =>
  Buffer.from(filename)
    .toString()
    .replace(/[/\\\p{Cc}]/gu, '_')
    .replace(/^\.{0,2}$/, '_');

export const encodeForHeader = (filename: string) =>
  encodeURIComponent(filename).replace(/['()*]/g, (character) => `%${character.charCodeAt(0).toString(16)}`);
