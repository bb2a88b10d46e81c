/** Kinds of files that the app shows or opens. Others are plain bytes to it. */
const contentTypes: Readonly<Record<string, string>> = {
  avif: 'image/avif',
  csv: 'text/csv',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  gif: 'image/gif',
  heic: 'image/heic',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  json: 'application/json',
  kml: 'application/vnd.google-earth.kml+xml',
  kmz: 'application/vnd.google-earth.kmz',
  m4a: 'audio/mp4',
  mov: 'video/quicktime',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  pdf: 'application/pdf',
  png: 'image/png',
  ppt: 'application/vnd.ms-powerpoint',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  svg: 'image/svg+xml',
  txt: 'text/plain',
  wav: 'audio/wav',
  webm: 'video/webm',
  webp: 'image/webp',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  zip: 'application/zip',
};

export const plainBytes = 'application/octet-stream';

export function contentTypeOf(path: string): string {
  const extension = /\.([^./]+)$/.exec(path)?.[1]?.toLowerCase() ?? '';
  return (Object.hasOwn(contentTypes, extension) && contentTypes[extension]) || plainBytes;
}

/** Of those that mean the same, the last one: "jpg", not "jpeg". */
const usualExtensions = new Map(Object.entries(contentTypes).map(([extension, type]) => [type, extension]));

/** The usual one for this type. Of a type that the app doesn't know, the one that the file's name has. */
export function extensionFor(contentType: string | null, name: string): string {
  const [type = ''] = contentType?.split(';') ?? [];
  return usualExtensions.get(type) ?? /\.(\w+)$/.exec(name)?.[1] ?? '';
}
