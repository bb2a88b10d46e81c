import { uuid } from '../../runtime/device';
import type { Payload } from '../callApi';
import { HttpError } from '../errors';
import type { CallName, Calls } from '../raw/calls';
import { givesNothing } from './answers';

type OrderCall = {
  [Name in CallName]: Calls[Name] extends { payload: { requestId: string }; answer: undefined } ? Name : never;
}[CallName];

/** Whoever asks for the same later wants it as it is by then. */
const SAME_ORDER_MS = 10 * 60_000;

type Order = { readonly requestId: string; readonly content: string; readonly madeAt: number };

/** For what comes by mail: whoever lost the answer and asks for the same again gets it once. */
export function orderOnce<Name extends OrderCall>(name: Name) {
  const send = givesNothing(name) as (payload: object) => Promise<void>;
  let unanswered: Order | undefined;

  return async (order: Omit<Payload<Name>, 'requestId'>): Promise<void> => {
    const content = JSON.stringify(order);
    const madeAt = performance.now();
    const isRepeated = unanswered?.content === content && madeAt - unanswered.madeAt < SAME_ORDER_MS;
    const request = unanswered && isRepeated ? unanswered : { requestId: uuid(), content, madeAt };
    unanswered = request;
    try {
      await send({ requestId: request.requestId, ...order });
    } catch (error) {
      if (!HttpError.isRequestAlreadyMade(error)) throw error;
    }
    if (unanswered === request) unanswered = undefined;
  };
}
