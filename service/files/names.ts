/** Texts that can't stand in an address or a path as one segment are made to. */
export const toSegment = (filename: string) =>
  Buffer.from(filename)
    .toString()
    .replace(/[/\\\p{Cc}]/gu, '_')
    .replace(/^\.{0,2}$/, '_');

/** People name folders as they speak. Some systems refuse such names, and all of them those that are too long. */
export const toFolderSegment = (name: string) => {
  const allowed = toSegment(name).replace(/[:*?"<>|]/g, '_');
  return (
    [...allowed]
      .slice(0, 60)
      .join('')
      .replace(/[. ]+$/, '') || '_'
  );
};

export const encodeForHeader = (filename: string) =>
  encodeURIComponent(filename).replace(/['()*]/g, (character) => `%${character.charCodeAt(0).toString(16)}`);
