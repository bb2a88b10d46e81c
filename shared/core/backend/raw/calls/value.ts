import type { RawPropertyInput } from '../property';
import type { RawTimestamp } from '../value';

type WithTimes<Raw, Time> = Raw extends RawTimestamp
  ? Time
  : Raw extends object
    ? { readonly [Key in keyof Raw]: WithTimes<Raw[Key], Time> }
    : Raw;

/** A payload or an answer as one side gives it. */
export type Given<Raw> = WithTimes<Raw, Date>;

/** The same as the other side receives it: JSON has no times, they arrive as ISO 8601 texts. */
export type Received<Raw> = WithTimes<Raw, string>;

/** The payload of a call that needs none. */
export type NoPayload = Record<string, never>;

/** By column key. */
export type RawPropertyInputs = Readonly<Record<string, RawPropertyInput>>;

/**
 * The update time of the documents that the call wrote. The client shows its own guess of the change until it receives a
 * document that is at least as recent.
 */
export type RawUpdateTime = { updatedAt: RawTimestamp };

/** Where the client puts a file before the call that uses it. */
export type RawUploadTarget = { storagePath: string; uploadUrl: string };

/** How many of the messages' files found a place. */
export type RawSuccessRate = 'total' | 'partial' | 'none';
