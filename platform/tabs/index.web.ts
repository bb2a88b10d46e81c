import type { Tabs } from './contract';

export type * from './contract';

/** Browsers have no locks for pages that came without encryption from another machine. */
const canShare = 'locks' in navigator && 'BroadcastChannel' in globalThis;

/** A phone may stop a tab that nobody looks at, which then keeps its turn. */
const LONGEST_WAIT_MS = 60_000;

export const tabs: Tabs = {
  async takeTurn(name, work) {
    if (!canShare) return work();
    const patience = new AbortController();
    const timer = setTimeout(() => patience.abort(), LONGEST_WAIT_MS);
    let hasBegun = false;
    const begin = async () => {
      hasBegun = true;
      clearTimeout(timer);
      // News come as events of their own.
      await new Promise((resolve) => setTimeout(resolve));
      return work();
    };
    try {
      return await navigator.locks.request(name, { signal: patience.signal }, begin);
    } catch (error) {
      if (hasBegun) throw error;
      return begin();
    }
  },
  connect(name, onNews) {
    if (!canShare) return () => {};
    const channel = new BroadcastChannel(name);
    channel.onmessage = ({ data }) => onNews(data);
    return (news) => channel.postMessage(news);
  },
};
