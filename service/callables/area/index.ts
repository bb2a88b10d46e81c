import type { Database } from '../../database';
import { typedDocuments } from '../../documents/typedDocuments';
import type { DocumentStore } from '../../documents/types';
import type { FileStore } from '../../files/types';
import { sendJsonText } from '../../http/answers';
import { callerOf } from '../../http/caller';
import { notFound, Refusal, unauthenticated } from '../../http/refusal';
import type { Area } from '../../http/types';
import type { Identity } from '../../identity/types';
import { type Budgets, createBudgets } from '../../limits';
import type { OutsideWorld } from '../../outside/types';
import type { Callable, CallableTable, CallContext } from '../types';
import { createId } from './createId';
import { readCall } from './readCall';
import { createServedRequests } from './servedRequests';

type Dependencies = {
  callables: CallableTable;
  database: Database;
  documents: DocumentStore;
  identity: Identity;
  files: FileStore;
  outside: OutsideWorld;
  budgets?: Budgets;
};

const versionPrefix = 'v69-';
const travelsAsItIs = /^(versioncheck|superadmin|dummy)-/;
const wireNameOf = (name: string) => (travelsAsItIs.test(name) ? name : versionPrefix + name);

function checkPayload(callable: Callable, sent: unknown): unknown {
  const { success, data, error } = callable.payload.safeParse(sent);
  if (success) return data;
  const [issue] = error.issues;
  throw new Refusal(400, 'InvalidPayload', issue?.message, { path: issue?.path.join('.') });
}

/** Never gives the same time twice, and never an earlier one, though the system's clock may. */
function createClock(): () => Date {
  let latest = 0;
  return () => {
    latest = Math.max(Date.now(), latest + 1);
    return new Date(latest);
  };
}

/** The named calls, by which clients change anything at all. */
export function createCallableArea(dependencies: Dependencies): Area {
  const { callables, database, documents, budgets = createBudgets(), ...others } = dependencies;
  const services = { ...others, budgets, documents: typedDocuments(documents) };
  const byWireName = new Map(Object.entries(callables).map(([name, callable]) => [wireNameOf(name), callable]));
  const served = createServedRequests(database);
  const now = createClock();
  const path = '/app/';

  return {
    path,
    async handle({ request, response, url }) {
      if (request.method !== 'POST') throw new Refusal(405, 'MethodNotAllowed');
      const callable = byWireName.get(url.pathname.slice(path.length));
      if (!callable) throw notFound('Callable');
      // Before the body is read: nobody sends much without being known.
      const user = callable.isOpenToAnyone ? undefined : services.identity.verify(request.headers.authorization);
      if (!user && !callable.isOpenToAnyone) throw unauthenticated();

      const { payload: sent, parts } = await readCall(request, { isStranger: !user });
      const payload = checkPayload(callable, sent);
      const once = callable.isOncePerRequestId ? (payload as { requestId: string }).requestId : undefined;
      const context = { ...services, caller: callerOf(request), user, parts, createId } as Omit<CallContext, 'now'>;
      if (user && once !== undefined) served.refuseServed(user.userId, once);
      const prepared = await callable.prepare?.(context, payload);

      const answer = database.transaction(() => {
        // Again, since the same request may have been served while this one was prepared.
        if (user && once !== undefined) served.refuseServed(user.userId, once);
        const result = callable.run({ ...context, now: now() }, payload, prepared);
        // Within the transaction, so that what can't be answered isn't done either.
        const text = JSON.stringify({ result });
        if (user && once !== undefined) served.markServed(user.userId, once, text);
        return text;
      });
      sendJsonText(response, 200, answer);
    },
  };
}
