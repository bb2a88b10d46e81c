import type { ZodType } from 'zod';
import type { DocumentStore } from '../documents/types';
import type { FileStore } from '../files/types';
import type { Identity, VerifiedToken } from '../identity/types';
import type { OutsideWorld } from '../outside/types';

export type UploadedPart = { filename: string; contentType: string; content: Buffer };

export type CallContext = {
  readonly user: VerifiedToken;
  readonly now: Date;
  /** The files of a multipart call. */
  readonly parts: readonly UploadedPart[];
  readonly documents: DocumentStore;
  readonly identity: Identity;
  readonly files: FileStore;
  readonly outside: OutsideWorld;
  createId(): string;
};

/**
 * One named call. `run` is synchronous: it reads and writes in one transaction, and all it wrote is gone when it throws.
 * What takes time (a picture to measure, a file to store) is done by `prepare`, before the transaction.
 */
export type Callable<Payload = unknown, Prepared = unknown> = {
  payload: ZodType<Payload>;
  /** Answered without a signed-in user, who is then absent from the context. */
  isOpenToAnyone?: boolean;
  /** A repeated `requestId` of the same user answers "DUPLICATE_REQUEST" and changes nothing. */
  isOncePerRequestId?: boolean;
  prepare?(context: Omit<CallContext, 'documents'>, payload: Payload): Promise<Prepared>;
  run(context: CallContext, payload: Payload, prepared: Prepared): unknown;
};

/** By the name that travels: "dummy-createDummy", or "addTextMessage" without its version prefix. */
export type CallableTable = Readonly<Record<string, Callable<never, never>>>;
