import { brokenConnections } from './brokenConnections';
import { firstScreen } from './firstScreen.web';
import { type Following, followLines } from './followLines';

type News = { kind: 'opened' } | { kind: 'value'; value: unknown } | { kind: 'broken' };

/** Browsers have no locks for pages that came without encryption from another machine. */
const canShare = 'locks' in navigator && 'BroadcastChannel' in globalThis;

/**
 * A browser allows six connections to one address, for all tabs together. So one tab follows the lines and tells the
 * others. When it closes, another one takes its place.
 */
export function followTogether(path: string, following: Following): () => void {
  if (!canShare) return followLines(path, following);
  const channel = new BroadcastChannel(path);
  const end = new AbortController();

  function take(news: News): void {
    if (news.kind === 'opened') following.onOpen?.();
    else if (news.kind === 'value') following.onValue(news.value);
    else brokenConnections.notify();
  }
  channel.onmessage = ({ data }: MessageEvent<News>) => take(data);

  function tell(news: News): void {
    channel.postMessage(news);
    take(news);
  }

  /** For as long as it isn't over, the lock is held. */
  const lead = () =>
    new Promise<void>((resolve) => {
      const stop = followLines(path, {
        headers: following.headers,
        onOpen: () => tell({ kind: 'opened' }),
        onValue: (value) => tell({ kind: 'value', value }),
        onBreak: () => channel.postMessage({ kind: 'broken' } satisfies News),
      });
      end.signal.addEventListener('abort', () => {
        stop();
        resolve();
      });
    });

  async function join(): Promise<void> {
    await firstScreen.untilDrawn();
    const isLed = await navigator.locks.request(path, { ifAvailable: true }, async (lock) => {
      if (lock && !end.signal.aborted) await lead();
      return !lock;
    });
    if (!isLed || end.signal.aborted) return;
    // Another tab has opened the connection before this one could hear of it.
    following.onOpen?.();
    await navigator.locks.request(path, { signal: end.signal }, lead);
  }
  join().catch((error) => {
    if (!end.signal.aborted) console.error(`${path} can't be followed.`, error);
  });

  return () => {
    end.abort();
    channel.close();
  };
}
