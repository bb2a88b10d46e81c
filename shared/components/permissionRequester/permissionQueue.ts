import type { PermissionStatus, PermissionType } from 'shared/core/runtime/permissions';

export type PermissionRequest = {
  /** Tells it from others for the same permission. */
  readonly id: number;
  readonly type: PermissionType;
  /** Tells the analytics who asks. */
  readonly trackingFrom: string;
  readonly promiseResolver: (status: PermissionStatus) => void;
};

/** Requests wait here for their turn: one is served at a time, in the order in which they came. */
export function createPermissionQueue() {
  const waiting: PermissionRequest[] = [];
  const listeners = new Set<() => void>();
  let current: PermissionRequest | undefined;
  let lastId = 0;
  const serveNext = () => {
    current = waiting.shift();
    for (const listener of listeners) listener();
  };
  return {
    request: (type: PermissionType, trackingFrom: string) =>
      new Promise<PermissionStatus>((promiseResolver) => {
        lastId += 1;
        waiting.push({ id: lastId, type, trackingFrom, promiseResolver });
        if (!current) serveNext();
      }),
    getCurrent: () => current,
    clearCurrent: serveNext,
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
