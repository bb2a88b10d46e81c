import type { CallName, Calls, Given, Received } from 'shared/core/backend/raw/calls';
import type { ZodType } from 'zod';
import type { Callable, CallableTable, CallContext, OpenCallContext, PreparationContext } from './types';

type PayloadOf<Name extends CallName> = Received<Calls[Name]['payload']>;

/** Never `void` alone, as which a promise would pass: `run` has to be done when its transaction ends. */
type AnswerOf<Name extends CallName> = undefined extends Calls[Name]['answer']
  ? // biome-ignore lint/suspicious/noConfusingVoidType: a call without an answer returns nothing
    void | Given<Calls[Name]['answer']>
  : Given<Calls[Name]['answer']>;

/** Only a call with a request id can tell its repetition from a new request. */
type OncePerRequestId<Payload> = {
  isOncePerRequestId?: Payload extends { requestId: string } ? boolean : false;
};

type Definition<Name extends CallName, Context> = Pick<Callable, 'prepare'> & {
  payload: ZodType<PayloadOf<Name>>;
  run(context: Context, payload: PayloadOf<Name>, prepared: never): AnswerOf<Name>;
};

type Served<Name extends CallName> =
  | (Definition<Name, CallContext> & OncePerRequestId<PayloadOf<Name>> & { isOpenToAnyone?: false })
  | (Definition<Name, OpenCallContext> & { isOpenToAnyone: true });

/** A group of calls, each with the payload and the answer that the client is written against, and none forgotten. */
export const serve = <Names extends CallName>(calls: { readonly [Name in Names]: Served<Name> }) =>
  calls as unknown as CallableTable;

type PreparedDefinition<Payload, Prepared, Answer, Part> = OncePerRequestId<Payload> & {
  payload: ZodType<Payload>;
  split?(payload: Payload, prepared: Prepared): readonly Part[];
  prepare(context: PreparationContext, payload: Payload): Promise<Prepared>;
  run(context: CallContext, payload: Part, prepared: Prepared): Answer;
};

/** A call within such a group whose `run` is given what its `prepare` resolved with. Parts may say more than their whole. */
export const prepared = <Payload, Prepared, Answer, Part extends Payload = Payload>(
  definition: PreparedDefinition<Payload, Prepared, Answer, Part>,
) => definition;
