import type { RawAttachment } from './attachment';
import type { RawTimestamp } from './value';

/** The entity on which offline operations are tried out. */
export type RawDummy = { name: string; files?: readonly RawAttachment[]; updatedAt: RawTimestamp };
