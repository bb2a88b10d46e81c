import { InvalidInput } from './invalidInput';

/** "rooms/abc" in two: its collection and its id. */
export function splitPath(path: string): { collection: string; id: string } {
  const end = path.lastIndexOf('/');
  return { collection: path.slice(0, Math.max(0, end)), id: path.slice(end + 1) };
}

/**
 * Whether a text can stand alone between the slashes of a path. Names between underscores are the SDK's own, and sort by
 * rules of their own.
 */
export const isSegment = (text: string): boolean => /^(?!\.\.?$)(?!__.*__$)[^/\0]{1,400}$/s.test(text);

const check = (path: string, isEven: boolean) => {
  const segments = path.split('/');
  if ((segments.length % 2 === 0) !== isEven || !segments.every(isSegment)) {
    throw new InvalidInput(`Not a ${isEven ? 'document' : 'collection'}: ${path.slice(0, 200)}`);
  }
};

export const checkDocumentPath = (path: string): void => check(path, true);
export const checkCollectionPath = (path: string): void => check(path, false);
