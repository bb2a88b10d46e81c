import { createNextState } from '@reduxjs/toolkit';
import { registeredLogger } from './logging';
import type { Aggregates, DeclaredOperations, PendingOperation } from './types';

type Pending = readonly PendingOperation[];
type View = { received: Aggregates; pending: Pending; shown: Aggregates };

const isContinuation = (pending: Pending, earlier: Pending) =>
  earlier.length <= pending.length && earlier.every((operation, index) => operation === pending[index]);

/**
 * Lays pending operations over what the server sent, in order. Aggregates that none of them touches stay the same
 * objects. Where only new operations came, they go on top of the last view: with a thousand edits waiting, the next one
 * must cost no more than the first.
 */
export function createOptimisticView(operations: DeclaredOperations) {
  let last: View = { received: {}, pending: [], shown: {} };

  function apply(aggregates: Aggregates, pending: Pending): Aggregates {
    if (pending.length === 0) return aggregates;
    // Payloads are drafts too: what an operation takes from its payload, a later one may change.
    const payloads = pending.map(({ task }) => task.payload);
    const next = createNextState({ aggregates, payloads }, (draft) => {
      for (const [index, { task }] of pending.entries()) {
        const payload = draft.payloads[index];
        try {
          if (payload) operations[task.name]?.expected(draft.aggregates, payload);
        } catch (error) {
          registeredLogger.current.error('Cannot show', task.name, task.id, error);
        }
      }
    });
    return next.aggregates;
  }

  return (received: Aggregates, pending: Pending): Aggregates => {
    const isContinued = received === last.received && isContinuation(pending, last.pending);
    const shown = isContinued ? apply(last.shown, pending.slice(last.pending.length)) : apply(received, pending);
    last = { received, pending, shown };
    return shown;
  };
}
