import type { Tabs } from './contract';

export type * from './contract';

/** Browsers have no locks for pages that came without encryption from another machine. */
const canShare = 'locks' in navigator && 'BroadcastChannel' in globalThis;

/** A phone may stop a tab that nobody looks at, which then keeps its turn. One that is only slow answers in time. */
const QUESTION_PAUSE_MS = 3_000;
const MOST_UNANSWERED = 3;

/** Ends the others' patience once whoever has the turn gives no sign of life. Until it has the turn, this tab asks. */
function watchTurn(name: string) {
  const channel = new BroadcastChannel(`${name}-turn`);
  const patience = new AbortController();
  let unanswered = 0;
  let hasTurn = false;
  channel.onmessage = ({ data }: MessageEvent<'question' | 'answer'>) => {
    if (data === 'answer') unanswered = 0;
    else if (hasTurn) channel.postMessage('answer');
  };
  const asking = setInterval(() => {
    if (unanswered === MOST_UNANSWERED) patience.abort();
    unanswered += 1;
    channel.postMessage('question');
  }, QUESTION_PAUSE_MS);
  return {
    signal: patience.signal,
    begin() {
      hasTurn = true;
      clearInterval(asking);
    },
    end: () => channel.close(),
  };
}

/** What this tab has claimed, with the ways to let go of it. */
const claims = new Map<string, () => void>();

export const tabs: Tabs = {
  async takeTurn(name, work) {
    if (!canShare) return work();
    const turn = watchTurn(name);
    let hasBegun = false;
    const begin = async () => {
      hasBegun = true;
      turn.begin();
      // News come as events of their own.
      await new Promise((resolve) => setTimeout(resolve));
      return work();
    };
    try {
      return await navigator.locks.request(name, { signal: turn.signal }, begin);
    } catch (error) {
      if (hasBegun) throw error;
      return await begin();
    } finally {
      turn.end();
    }
  },
  connect(name, onNews) {
    if (!canShare) return () => {};
    const channel = new BroadcastChannel(name);
    channel.onmessage = ({ data }) => onNews(data);
    return (news) => channel.postMessage(news);
  },
  claim: (name) =>
    new Promise((resolve, reject) => {
      if (!canShare || claims.has(name)) return resolve(true);
      const hold = (lock: Lock | null) => {
        resolve(lock !== null);
        return lock && new Promise<void>((release) => claims.set(name, release));
      };
      navigator.locks.request(name, { ifAvailable: true }, hold).catch(reject);
    }),
  release(name) {
    claims.get(name)?.();
    claims.delete(name);
  },
};
