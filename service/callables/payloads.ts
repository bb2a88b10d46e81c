import { randomUUID } from 'node:crypto';
import { LONGEST_TEXTS } from 'shared/core/backend/raw/texts';
import { type ZodType, z } from 'zod';
import { isSegment } from '../documents/path';

/** One segment of a document's path: a text with a slash would name another document. */
export const documentId = z.string().max(128).refine(isSegment, 'Not an id');
/** Some are made of many characters. */
export const emoji = z.string().min(1).max(32);
export const requestId = z.string().min(1).max(128);
/** For calls that older apps make without one. Newer ones have it in the address. */
export const latelyAddedRequestId = requestId.default(() => randomUUID());
export const filename = z.string().min(1).max(255);

export const shortText = z.string().max(LONGEST_TEXTS.shortText);
export const longText = z.string().max(LONGEST_TEXTS.longText);

/** As long as somebody at a screen could make it. Each item costs time in which nobody else is served. */
export const listOf = <Item>(item: ZodType<Item>) => z.array(item).max(1000);

/** Of records or people, all of whom are chosen by one press. They are only kept, which costs next to nothing. */
export const listOfAll = <Item>(item: ZodType<Item>) => z.array(item).max(20_000);

export const coordinates = z.object({
  latitude: z.number().min(-90).max(90),
  longitude: z.number().min(-180).max(180),
});

/** A file that the client has sent to its upload address and now names in a call. */
export const uploadedFile = z.object({ filename, storagePath: shortText });
