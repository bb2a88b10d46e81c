/** Texts that can't stand in an address or a path as one segment are made to. */
export const toSegment = (filename: string) =>
  Buffer.from(filename)
    .toString()
    .replace(/[/\\\p{Cc}]/gu, '_')
    .replace(/^\.{0,2}$/, '_');

/** People name folders and files as they speak. Some systems refuse such names, and all of them those that are too long. */
const toAllowed = (name: string) => toSegment(name).replace(/[:*?"<>|]/g, '_');

export const toFolderSegment = (name: string) =>
  [...toAllowed(name)]
    .slice(0, 60)
    .join('')
    .replace(/[. ]+$/, '') || '_';

/** All systems end at 255 bytes, some of which a number may need. */
const LONGEST_STEM_BYTES = 200;

export function toStemAndExtension(filename: string): [stem: string, extension: string] {
  const [, stem = '', extension = ''] = /^(.+?)(\.[^.]{0,10})?$/su.exec(toAllowed(filename)) ?? [];
  const start = Buffer.from(stem).subarray(0, LONGEST_STEM_BYTES).toString();
  // The last letter may have been cut through.
  return [start.replace(/\ufffd$/, ''), extension];
}

export const encodeForHeader = (filename: string) =>
  encodeURIComponent(filename).replace(/['()*]/g, (character) => `%${character.charCodeAt(0).toString(16)}`);
