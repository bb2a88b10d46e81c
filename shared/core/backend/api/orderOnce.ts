import { uuid } from '../../runtime/device';
import { HttpError } from '../errors';

/** Whoever asks for the same later wants it as it is by then. */
const SAME_ORDER_MS = 10 * 60_000;

type Unanswered = { readonly requestId: string; readonly content: string; readonly madeAt: number };

/**
 * For what each call would do once more, such as a mail or an import: whoever lost the answer and asks for the same again
 * gets it once. `describe` gives what tells one order from another where its own text doesn't.
 */
export function orderOnce<Order extends { requestId: string }>(
  send: (order: Order) => Promise<unknown>,
  describe: (order: Omit<Order, 'requestId'>) => unknown = (order) => order,
) {
  let unanswered: Unanswered | undefined;

  return async (order: Omit<Order, 'requestId'>): Promise<void> => {
    const content = JSON.stringify(describe(order));
    const madeAt = performance.now();
    const isRepeated = unanswered?.content === content && madeAt - unanswered.madeAt < SAME_ORDER_MS;
    const request = unanswered && isRepeated ? unanswered : { requestId: uuid(), content, madeAt };
    unanswered = request;
    try {
      await send({ requestId: request.requestId, ...order } as Order);
    } catch (error) {
      if (!HttpError.isRequestAlreadyMade(error)) throw error;
    }
    if (unanswered === request) unanswered = undefined;
  };
}
