import type { ZodType } from 'zod';
import type { ReadableDocuments, TypedDocuments } from '../documents/typedDocuments';
import type { FileStore } from '../files/types';
import type { Identity, VerifiedToken } from '../identity/types';
import type { Budgets } from '../limits';
import type { Maps } from '../maps';
import type { OutsideWorld } from '../outside/types';

export type UploadedPart = { filename: string; contentType: string; content: Buffer };

/** What a call that is open to anyone works with. */
export type OpenCallContext = {
  /** No two calls share it, and a later write has a later one: clients ask for what changed since the newest they know. */
  readonly now: Date;
  /** The files of a multipart call. */
  readonly parts: readonly UploadedPart[];
  readonly documents: TypedDocuments;
  readonly identity: Identity;
  readonly files: FileStore;
  readonly outside: OutsideWorld;
  readonly maps: Maps;
  readonly budgets: Budgets;
  /** The network address that the call comes from. */
  readonly caller: string;
  createId(): string;
};

export type CallContext = OpenCallContext & { readonly user: VerifiedToken };

/** What it takes to know what the caller may do. */
export type ReadingContext = Pick<CallContext, 'user'> & { readonly documents: ReadableDocuments };

/** Nothing that is done here can be taken back, so documents are only read. */
export type PreparationContext = Omit<CallContext, 'now' | 'documents'> & { readonly documents: ReadableDocuments };

/** One named call, as the table holds it: each is only ever given what its own schema let through. */
export type Callable = {
  readonly payload: ZodType;
  /** Answered without a look at who asks. */
  readonly isOpenToAnyone?: boolean;
  /**
   * For calls that would do their work twice: a repeated `requestId` of the same user answers "DUPLICATE_REQUEST" and
   * changes nothing.
   */
  readonly isOncePerRequestId?: boolean;
  /** For what takes time, such as a picture to measure or a file to store. Runs before the transaction. */
  prepare?(context: PreparationContext, payload: unknown): Promise<unknown>;
  /**
   * For long lists: parts of the payload, each with a transaction of its own, between which others are served. What an
   * earlier part wrote stays when a later one fails, so `prepare` should have found out whether any would.
   */
  split?(payload: unknown, prepared: unknown): readonly unknown[];
  /** Reads and writes in one transaction: all it wrote is gone when it throws. */
  run(context: CallContext, payload: unknown, prepared: unknown): unknown;
};

/** By name: "dummy-createDummy", or "addTextMessage", which travels with a version prefix. */
export type CallableTable = Readonly<Record<string, Callable>>;
