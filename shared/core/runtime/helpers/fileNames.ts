const EXTENSION = /\.(\w+)(?=$|[?#])/;

const imageExtensions = new Set(['jpg', 'jpeg', 'jfif', 'png', 'gif', 'heic']);

/** Extensions count as written: "PNG" is none of these. */
const mimeTypes = new Map([
  ['pdf', 'application/pdf'],
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
  ['jfif', 'image/jpeg'],
  ['png', 'image/jpeg'],
  ['heic', 'image/heic'],
  ['mp4', 'video/mp4'],
  ['mov', 'video/mp4'],
  ['docx', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  ['xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
]);

/** Without its dot; empty when there is none. Takes names, paths and URLs, as all of these functions do. */
export const getExtension = (name: string): string => EXTENSION.exec(name)?.[1] ?? '';

/** The last segment, without query and fragment. */
export const getBasename = (path: string): string => /([^/?#]+)(?:[?#].*)?$/s.exec(path)?.[1] ?? path;

/** The last segment without its extension. */
export function getFilename(path: string): string {
  const basename = getBasename(path);
  return basename.slice(0, EXTENSION.exec(basename)?.index);
}

export const replaceExtension = (name: string, extension: string): string => `${getFilename(name)}.${extension}`;

/** Makes a name that came out of a URL fit for a file system. */
export const replaceUriComponents = (text: string): string => text.replace(/%[0-9A-F]{2}/g, '_');

export const getMimeType = (name: string): string => mimeTypes.get(getExtension(name)) ?? 'application/octet-stream';

export const isImageFile = (name: string): boolean => imageExtensions.has(getExtension(name));
