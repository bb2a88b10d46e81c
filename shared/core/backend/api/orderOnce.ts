import { uuid } from '../../runtime/device';
import { HttpError } from '../errors';

/**
 * For what would be done once more by each call, such as a mail or an import: whoever lost the answer and asks for the same
 * again gets it once. `describe` gives what tells one order from another, where its text doesn't.
 */
export function orderOnce<Order extends { requestId: string }>(
  send: (order: Order) => Promise<unknown>,
  describe: (order: Omit<Order, 'requestId'>) => unknown = (order) => order,
) {
  /** Ids of the requests that nobody has answered, by what they ask for. */
  const unanswered = new Map<string, string>();

  return async (order: Omit<Order, 'requestId'>): Promise<void> => {
    const content = JSON.stringify(describe(order));
    const requestId = unanswered.get(content) ?? uuid();
    unanswered.set(content, requestId);
    try {
      await send({ requestId, ...order } as Order);
    } catch (error) {
      if (!HttpError.isRequestAlreadyMade(error)) throw error;
    }
    unanswered.delete(content);
  };
}
