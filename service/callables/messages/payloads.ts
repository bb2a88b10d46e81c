/*
 * Describes the text that calls accept and the pair of ids that names a message in its room.
 */
import type { RawText, Stored } from 'shared/core/backend/raw';
import { LONGEST_TEXTS } from 'shared/core/backend/raw/texts';
import { z } from 'zod';
import { documentId, listOf } from '../payloads';

/**
 * Only typed text counts, in UTF-16 units: "Hello" with a mention gives 5. Mentions are limited by
 * the length of the list alone.
 */
const lengthOf = (parts: Stored<RawText>) =>
  parts.reduce((length, part) => length + (part.type === 'text' ? part.content.length : 0), 0);

/** What people write, with those whom they mention. */
export const text = listOf(
  z.discriminatedUnion('type', [
    z.object({ type: z.literal('text'), content: z.string() }),
    z.object({ type: z.literal('mention'), userId: documentId }),
    z.object({ type: z.literal('mention-everyone') }),
  ]),
).refine((parts) => lengthOf(parts) <= LONGEST_TEXTS.longText, 'Too long');

export const messageReference = { roomId: documentId, messageId: documentId };
