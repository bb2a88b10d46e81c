import { createListeners } from '../internal/listeners';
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

/** What this tab has claimed, or is just claiming. */
const claims = new Map<string, { isGranted: Promise<boolean>; release: () => void }>();

function claimAnew(name: string): Promise<boolean> {
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  const isGranted = new Promise<boolean>((resolve, reject) => {
    const hold = (lock: Lock | null) => {
      if (!lock) claims.delete(name);
      resolve(lock !== null);
      return lock && isReleased;
    };
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(reject);
  });
  claims.set(name, { isGranted, release });
  return isGranted;
}

const endings = createListeners();

/** Each tab has a lock of its own until it ends. The others wait for it. */
const LIFE_PREFIX = 'tab ';

async function watchOthers(): Promise<void> {
  const ownName = LIFE_PREFIX + crypto.randomUUID();
  const known = new Set([ownName]);
  const watch = (name: string) => {
    if (known.has(name)) return;
    known.add(name);
    navigator.locks.request(name, () => endings.notify()).catch(console.error);
  };
  const tell = tabs.connect('tabs', watch);
  await navigator.locks.request(ownName, async () => {
    const { held = [] } = await navigator.locks.query();
    for (const { name = '' } of held) if (name.startsWith(LIFE_PREFIX)) watch(name);
    tell(ownName);
    return new Promise(() => {});
  });
}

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
  claim: async (name) => !canShare || (claims.get(name)?.isGranted ?? claimAnew(name)),
  release(name) {
    claims.get(name)?.release();
    claims.delete(name);
  },
  onOtherEnded(listener) {
    if (canShare && endings.size === 0) watchOthers().catch(console.error);
    endings.add(listener);
  },
  setTitle(title) {
    document.title = title;
  },
};
