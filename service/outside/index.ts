/*
 * Joins what leaves the back end into one object for the rest of the service, and serves the app's
 * requests below /outside/. What is sent goes through one function, which records it and also
 * queues it for the user's devices if it is a notification. Over HTTP the app reports events, asks
 * for its flags and opens two streams, one for changed flags and one for notifications. Both
 * unsubscribe when their response closes.
 */
import { z } from 'zod';
import type { Database } from '../database';
import { sendJson } from '../http/answers';
import { readJson } from '../http/body';
import { callerOf } from '../http/caller';
import { notFound, Refusal, unauthenticated } from '../http/refusal';
import { openStream } from '../http/stream';
import type { Area, Exchange } from '../http/types';
import type { Identity } from '../identity/types';
import { type Budgets, createBudgets } from '../limits';
import { createFlags } from './flags';
import { createNotifications } from './notifications';
import { createSentItems } from './sentItems';
import type { OutsideWorld } from './types';

const MAXIMUM_BODY_BYTES = 64 * 1024;

/** In the order in which they happened. */
const Events = z.array(
  z.object({
    service: z.enum(['analytics', 'cloud-analytics', 'monitoring', 'attribution', 'support-chat']),
    name: z.string().min(1).max(500),
    details: z.unknown(),
  }),
);
/** From the page that the app opens for support. Among the events nobody would find it. */
const Question = z.object({
  service: z.literal('support-chat'),
  name: z.literal('message'),
  details: z.object({ userId: z.string().optional(), text: z.string().max(5000) }),
});
const FlagRequest = z.object({ context: z.record(z.string(), z.unknown()) });

type Settings = {
  database: Database;
  /** Tells whose notifications a listener may have. Called per request only, so it may lead to an identity made later. */
  verify: Identity['verify'];
  budgets?: Budgets;
};

export function createOutsideWorld({
  database,
  verify,
  budgets = createBudgets(),
}: Settings): OutsideWorld & { areas: readonly Area[] } {
  const sentItems = createSentItems(database);
  const notifications = createNotifications(database);
  const flags = createFlags(database);

  const outside: OutsideWorld = {
    // The record and the notification stand or fall together. The transaction also provides the
    // commit on which notifications are delivered, if the caller has none open.
    send: (sent) =>
      database.transaction(() => {
        sentItems.add(sent);
        if (sent.kind === 'notification') notifications.add(sent);
      }),
    withdrawNotifications: notifications.withdraw,
    list: sentItems.list,
    flags: flags.read,
    setFlag: flags.set,
  };

  const read = async <Body>({ request }: Exchange, body: z.ZodType<Body>): Promise<Body> => {
    const result = body.safeParse(await readJson(request, MAXIMUM_BODY_BYTES));
    if (!result.success) throw new Refusal(400, 'InvalidPayload');
    return result.data;
  };

  const listen = ({ request, response }: Exchange) => {
    // Runs now and again whenever the stream asks whether it may go on, each time with the header
    // of the original request.
    const identify = () => verify(request.headers.authorization);
    const user = identify();
    // Comes before the stream is opened, while the answer can still carry an error status.
    if (!user) throw unauthenticated();
    // A token that expired, or whose account is gone, ends the stream; the app comes back with its present one.
    const mayContinue = () => {
      try {
        return identify() !== undefined;
      } catch {
        return false;
      }
    };
    // Without the header this is NaN, which fails the comparison below just as a negative number
    // does, and the device gets only what no device was told of. With 60000 it also gets what was
    // already sent within the last minute.
    const missedMs = Number(request.headers['x-missed-milliseconds'] ?? Number.NaN);
    const stream = openStream(response, mayContinue);
    response.on('close', notifications.connect(user.userId, stream, missedMs >= 0 ? missedMs : undefined));
  };

  const answer = async (exchange: Exchange): Promise<void> => {
    const { request, response, url } = exchange;
    // POST /outside/events becomes "POST events", so a single comparison settles both method and
    // path.
    const operation = `${request.method} ${url.pathname.slice('/outside/'.length)}`;
    if (operation === 'POST events') {
      const events = await read(exchange, Events);
      // Counts the events rather than the request: a batch of 30 spends 30.
      budgets.spend('report events', callerOf(request), events.length);
      database.transaction(() => {
        for (const { details = null, ...event } of events) {
          // Details that were left out become null. Only what fits the whole Question shape is
          // kept as a question; a support-chat message with a text of 5001 characters stays an
          // ordinary event.
          const question = Question.safeParse({ ...event, details }).data?.details;
          outside.send(question ? { kind: 'question', ...question } : { kind: 'event', ...event, details });
        }
      });
      response.writeHead(204).end();
    } else if (operation === 'POST flags') {
      // The context is checked for its form only, since the flags are the same for everybody.
      await read(exchange, FlagRequest);
      sendJson(response, 200, { flags: flags.read() });
    } else if (operation === 'GET flags/changes') {
      response.on('close', flags.onChange(openStream(response).write));
    } else if (operation === 'GET push') {
      listen(exchange);
    } else {
      throw notFound('Operation');
    }
  };

  return {
    ...outside,
    areas: [{ path: '/outside/', handle: answer }],
  };
}
