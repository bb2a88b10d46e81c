import type { Reachability } from './contract';
import { watchReachability } from './watchReachability';

export type * from './contract';

/** Only some browsers tell what kind of network they use, and the language's types know nothing of it. */
type NetworkInformation = EventTarget & { type?: string; effectiveType?: string };
const { connection } = navigator as { connection?: NetworkInformation };

const readGeneration = () =>
  connection?.type === 'cellular' ? connection.effectiveType?.replace('slow-', '') : undefined;

export const reachability: Reachability = watchReachability((listener) => {
  const report = () => listener(readGeneration());
  window.addEventListener('online', report);
  window.addEventListener('offline', report);
  connection?.addEventListener('change', report);
});
