const longest = 100;

/** The report's title as the name of a file. Systems refuse some characters, and names that are too long. */
export const toFilename = (title: string, extension: string): string => {
  const name = title.replace(/[\\/:*?"<>|\p{Cc}\s]+/gu, ' ').replace(/^[. ]+/, '');
  return `${[...name].slice(0, longest).join('').trim() || 'Report'}.${extension}`;
};
