import { backEndUrl } from '../internal/backEnd';
import { fetchWithin } from '../internal/fetchWithin';
import { firstScreen } from '../internal/firstScreen';
import { followTogether } from '../internal/followTogether';
import type { FlagClient, FlagContext, FlagMap } from './contract';

export type * from './contract';

const answerLimitMs = 10_000;

const listeners = new Map<string, () => void>();
let context: FlagContext | undefined;
let flags: FlagMap | undefined;

let announceFirstFlags = () => {};
const firstFlags = new Promise<void>((resolve) => {
  announceFirstFlags = resolve;
});

/** Without an answer the flags stay as they are: the next connection asks again. */
async function fetchFlags(): Promise<void> {
  const askedFor = context;
  await firstScreen.untilDrawn();
  try {
    const response = await fetchWithin(answerLimitMs, `${backEndUrl}/outside/flags`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ context: askedFor }),
    });
    if (!response.ok) return;
    const answer: { flags: FlagMap } = await response.json();
    if (askedFor !== context) return;
    flags = answer.flags;
    announceFirstFlags();
  } catch {}
}

async function refresh(): Promise<void> {
  const before = JSON.stringify(flags);
  await fetchFlags();
  if (JSON.stringify(flags) !== before) for (const listener of [...listeners.values()]) listener();
}

export const flagClient: FlagClient = {
  async configure(_settings, firstContext, timeout) {
    if (context) throw new Error('LaunchDarkly SDK already initialized');
    context = firstContext;
    // Every new connection may have missed changes.
    followTogether('/outside/flags/changes', { onOpen: refresh, onValue: refresh });
    await Promise.race([firstFlags, new Promise((resolve) => setTimeout(resolve, timeout * 1000))]);
  },
  async identify(newContext) {
    context = newContext;
    await fetchFlags();
  },
  async allFlags() {
    await firstFlags;
    return flags ?? {};
  },
  registerAllFlagsListener(key, listener) {
    listeners.set(key, listener);
  },
  unregisterAllFlagsListener(key) {
    listeners.delete(key);
  },
};
