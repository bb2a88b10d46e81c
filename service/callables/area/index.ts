/*
 * Answers POST requests under /app/ by finding a callable by its name on the wire and running it
 * within a database transaction. Before that come the sender, a turn in the budgets, the body, the
 * check of the payload, a look whether the request was served already, and the preparation.
 * Whatever has to be awaited belongs there, since the run itself is synchronous. All calls of an
 * area share one clock and one record of served requests.
 */
import { setImmediate } from 'node:timers/promises';
import type { Database } from '../../database';
import type { SearchableStore } from '../../documents/store';
import { typedDocuments } from '../../documents/typedDocuments';
import type { FileStore } from '../../files/types';
import { sendJsonText } from '../../http/answers';
import { callerOf } from '../../http/caller';
import { notFound, Refusal, unauthenticated } from '../../http/refusal';
import type { Area } from '../../http/types';
import type { Identity } from '../../identity/types';
import { type Budgets, createBudgets } from '../../limits';
import { takeTurn, workFor } from '../../limits/work';
import type { Maps } from '../../maps';
import type { OutsideWorld } from '../../outside/types';
import type { Callable, CallableTable, CallContext } from '../types';
import { createId } from './createId';
import { readCall } from './readCall';
import { createServedRequests, type Outcome } from './servedRequests';

type Dependencies = {
  callables: CallableTable;
  database: Database;
  documents: SearchableStore;
  identity: Identity;
  files: FileStore;
  outside: OutsideWorld;
  maps: Maps;
  budgets?: Budgets;
};

/** Without a user where a call is open to anyone. */
type Context = Omit<CallContext, 'now'>;

const versionPrefix = 'v69-';
/**
 * "versioncheck-getLimitVersion" keeps its name, whereas "describe" becomes "v69-describe".
 */
const travelsAsItIs = /^(versioncheck|superadmin|dummy)-/;
const wireNameOf = (name: string) => (travelsAsItIs.test(name) ? name : versionPrefix + name);

/**
 * Gives what the schema made of the payload, not what was sent. Only the first issue is reported:
 * a wrong count in the second entry of a list has the path "list.1.count".
 */
function checkPayload(callable: Callable, sent: unknown): unknown {
  const { success, data, error } = callable.payload.safeParse(sent);
  if (success) return data;
  const [issue] = error.issues;
  throw new Refusal(400, 'InvalidPayload', issue?.message, { path: issue?.path.join('.') });
}

/**
 * Never gives the same time twice, and never one before `latest`, though the system's clock may: phones take what is
 * older than what they know for outdated.
 */
function createClock(latest: number): () => Date {
  // With latest at 1000 and the system's clock at 990, the next times are 1001 and 1002.
  return () => {
    latest = Math.max(Date.now(), latest + 1);
    return new Date(latest);
  };
}

/** The named calls, by which clients change anything at all. */
export function createCallableArea(dependencies: Dependencies): Area {
  const { callables, database, documents, budgets = createBudgets(), ...others } = dependencies;
  const services = { ...others, budgets, documents: typedDocuments(documents) };
  // Unlike a plain object, a Map doesn't find inherited names such as "constructor".
  const byWireName = new Map(Object.entries(callables).map(([name, callable]) => [wireNameOf(name), callable]));
  const served = createServedRequests(database);
  const now = createClock(documents.changedAt);
  const path = '/app/';

  const requestIdOf = (callable: Callable, payload: unknown) =>
    callable.isOncePerRequestId ? (payload as { requestId: string }).requestId : undefined;

  // The record is kept under the user's id, so a callable that is once per request needs a
  // signed-in user.
  function refuseServed(callable: Callable, { user }: Context, payload: unknown): void {
    const requestId = requestIdOf(callable, payload);
    if (requestId !== undefined) served.refuseServed(user.userId, requestId);
  }

  function serve(callable: Callable, context: Context, payload: unknown, prepared: unknown): Outcome {
    try {
      return JSON.stringify({ result: callable.run({ ...context, now: now() }, payload, prepared) });
    } catch (error) {
      // Returned and not thrown, so that the transaction commits and the request is marked as
      // served with this refusal.
      if (error instanceof Refusal && error.keepsWork) return error;
      throw error;
    }
  }

  /** Gives the text of the answer. */
  function run(callable: Callable, context: Context, payload: unknown, prepared: unknown): string {
    const outcome = database.transaction(() => {
      // Again, since the same request may have been served while this one was prepared.
      refuseServed(callable, context, payload);
      // Written out within the transaction, so that what can't be answered isn't done either.
      const outcome = serve(callable, context, payload, prepared);
      const requestId = requestIdOf(callable, payload);
      if (requestId !== undefined) served.markServed(context.user.userId, requestId, outcome);
      return outcome;
    });
    // Thrown only after the commit, since within the transaction it would undo the work it keeps.
    if (outcome instanceof Refusal) throw outcome;
    return outcome;
  }

  return {
    path,
    async handle({ request, response, url }) {
      if (request.method !== 'POST') throw new Refusal(405, 'MethodNotAllowed');
      const callable = byWireName.get(url.pathname.slice(path.length));
      if (!callable) throw notFound('Callable');
      // Before the body is read: nobody sends much without being known.
      const user = callable.isOpenToAnyone ? undefined : services.identity.verify(request.headers.authorization);
      if (!user && !callable.isOpenToAnyone) throw unauthenticated();
      const caller = callerOf(request);
      const who = user?.userId ?? caller;
      await takeTurn(budgets, who);

      const { payload: sent, parts: files } = await readCall(request, { isStranger: !user });
      const requestId = url.searchParams.get('requestId');
      // A requestId in the payload wins over the one in the address: "?requestId=second" with the
      // text "b" gives both fields.
      const payload = checkPayload(callable, requestId === null ? sent : Object.assign({ requestId }, sent));
      const context = { ...services, caller, user, parts: files, createId } as Context;
      // Spares the preparation where the request was served before.
      refuseServed(callable, context, payload);
      const prepared = await callable.prepare?.(context, payload);

      // Each part gets a transaction of its own, so a later failure leaves the earlier parts
      // written. The client gets the answer of the last.
      const parts = callable.split?.(payload, prepared) ?? [payload];
      let answer = '';
      for (const [at, part] of parts.entries()) {
        // A run blocks the event loop, so other requests get their chance between two parts.
        if (at > 0) await setImmediate();
        await takeTurn(budgets, who);
        answer = workFor(budgets, who, () => run(callable, context, part, prepared));
      }
      sendJsonText(response, 200, answer);
    },
  };
}
