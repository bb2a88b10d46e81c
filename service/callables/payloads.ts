import { z } from 'zod';

/** One segment of a document's path: a text with a slash would name another document. */
export const documentId = z.string().regex(/^[^/]{1,128}$/);
export const requestId = z.string().min(1).max(128);
export const filename = z.string().min(1).max(255);
/** A file that the client has sent to its upload address and now names in a call. */
export const uploadedFile = z.object({ filename, storagePath: z.string() });
