import { uuid } from '../../runtime/device';
import type { Payload } from '../callApi';
import { HttpError } from '../errors';
import type { CallName, Calls } from '../raw/calls';
import { givesNothing } from './answers';

type OrderCall = {
  [Name in CallName]: Calls[Name] extends { payload: { requestId: string }; answer: undefined } ? Name : never;
}[CallName];

/** For what comes by mail: whoever lost the answer and asks for the same again gets it once. */
export function orderOnce<Name extends OrderCall>(name: Name) {
  const send = givesNothing(name) as (payload: object) => Promise<void>;
  /** Ids of the requests that nobody has answered, by what they ask for. */
  const unanswered = new Map<string, string>();

  return async (order: Omit<Payload<Name>, 'requestId'>): Promise<void> => {
    const content = JSON.stringify(order);
    const requestId = unanswered.get(content) ?? uuid();
    unanswered.set(content, requestId);
    try {
      await send({ requestId, ...order });
    } catch (error) {
      if (!HttpError.isRequestAlreadyMade(error)) throw error;
    }
    unanswered.delete(content);
  };
}
