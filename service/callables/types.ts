import type { ZodType } from 'zod';
import type { DocumentStore } from '../documents/types';
import type { FileStore } from '../files/types';
import type { Identity, VerifiedToken } from '../identity/types';
import type { OutsideWorld } from '../outside/types';

export type UploadedPart = { filename: string; contentType: string; content: Buffer };

/** What a call that is open to anyone works with. */
export type OpenCallContext = {
  /** No two calls share it, and a later write has a later one: clients ask for what changed since the newest they know. */
  readonly now: Date;
  /** The files of a multipart call. */
  readonly parts: readonly UploadedPart[];
  readonly documents: DocumentStore;
  readonly identity: Identity;
  readonly files: FileStore;
  readonly outside: OutsideWorld;
  createId(): string;
};

export type CallContext = OpenCallContext & { readonly user: VerifiedToken };

/** What JSON can carry; dates become ISO texts. A promise is none, so that an asynchronous `run` doesn't compile. */
// biome-ignore lint/suspicious/noConfusingVoidType: a call without an answer returns nothing
export type Answer = void | AnswerValue;
type AnswerValue =
  | null
  | undefined
  | boolean
  | number
  | string
  | Date
  | readonly AnswerValue[]
  | { readonly [key: string]: AnswerValue };

/** Nothing that is done here can be taken back, so documents are only read. */
type ForPreparation<Context> = Omit<Context, 'now' | 'documents'> & {
  readonly documents: Pick<DocumentStore, 'get' | 'find'>;
};

/**
 * `run` is synchronous: it reads and writes in one transaction, and all it wrote is gone when it throws.
 * What takes time (a picture to measure, a file to store) is done by `prepare`, before the transaction.
 */
type Definition<Context, Payload, Prepared> = {
  payload: ZodType<Payload>;
  prepare?(context: ForPreparation<Context>, payload: Payload): Promise<Prepared>;
  run(context: Context, payload: Payload, prepared: Prepared): Answer;
};

/** One named call. */
export type Callable<Payload = unknown, Prepared = unknown> =
  | (Definition<CallContext, Payload, Prepared> & {
      isOpenToAnyone?: false;
      /**
       * For calls that would do their work twice: a repeated `requestId` of the same user answers "DUPLICATE_REQUEST"
       * and changes nothing.
       */
      isOncePerRequestId?: Payload extends { requestId: string } ? boolean : false;
    })
  /** Answered without a look at who asks. */
  | (Definition<OpenCallContext, Payload, Prepared> & { isOpenToAnyone: true; isOncePerRequestId?: false });

/** By name: "dummy-createDummy", or "addTextMessage", which travels with a version prefix. */
export type CallableTable = Readonly<Record<string, Callable>>;
