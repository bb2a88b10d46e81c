import { documentId } from 'firebase/firestore';

type Paths = { compareSegments(one: string, other: string): number };

/** What the library's paths have in common, be they those of documents or of fields. */
const paths: Paths = Object.getPrototypeOf(
  (documentId() as unknown as { _internalPath: object })._internalPath.constructor,
);
const { compareSegments } = paths;

/**
 * To tell documents apart, the library first compares the names of their collections, letter by letter though they are the
 * same: more than a million times while it stores 3,000 records, which takes a phone a third of the time.
 */
paths.compareSegments = (one, other) => (one === other ? 0 : compareSegments(one, other));
