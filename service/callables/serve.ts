import type { CallName, Calls, Given, Received } from 'shared/core/backend/raw/calls';
import type { ZodType } from 'zod';
import type { CallableTable, CallContext, OpenCallContext } from './types';

type Definition<Name extends CallName, Context> = {
  payload: ZodType<Received<Calls[Name]['payload']>>;
  run(
    context: Context,
    payload: Received<Calls[Name]['payload']>,
  ): undefined extends Calls[Name]['answer'] ? void : Given<Calls[Name]['answer']>;
};

type Served<Name extends CallName> =
  | (Definition<Name, CallContext> & { isOpenToAnyone?: false })
  | (Definition<Name, OpenCallContext> & { isOpenToAnyone: true });

/** A group of calls, each with the payload and the answer that the client is written against, and none forgotten. */
export const serve = <Names extends CallName>(calls: { readonly [Name in Names]: Served<Name> }) =>
  calls as unknown as CallableTable;
