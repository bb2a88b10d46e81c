/*
 * Lets several clients share one storage, queues the work of their tabs in a common line, and
 * passes each tab's news on to the others.
 */
import type { Tabs } from 'platform/tabs/contract';
import { PromiseQueue } from '../runtime/promiseQueue';
import { TestStorage } from './testStorage';

/** For tests: what the tabs of a browser have together. */
export class TestBrowser extends TestStorage {
  private readonly turns = new PromiseQueue();
  private readonly listeners: ((news: never) => void)[] = [];

  /**
   * Reads and writes without a pause between them, so no other tab's write can slip in and get
   * lost. For an absent key, `change` gets null.
   */
  async changeItem(key: string, change: (stored: unknown) => unknown): Promise<void> {
    await this.setItem(key, change(JSON.parse(this.texts.get(key) ?? 'null')));
  }

  private readonly claims = new Map<string, object>();

  /** Lives until the promise resolves. */
  openTab(closed: Promise<void>): Tabs {
    const tab: Tabs = {
      takeTurn: (_name, work) =>
        new Promise((resolve, reject) => {
          const takeTurn = async () => {
            await new Promise(setImmediate);
            const working = work();
            working.then(resolve, reject);
            // A killed client's work may never settle. Its closing then ends the turn, or the tabs
            // behind it would wait forever.
            await Promise.race([closed, working]);
          };
          this.turns.queue(takeTurn).catch(() => {});
        }),
      connect: (_name, onNews) => {
        this.listeners.push(onNews);
        return (news) => {
          for (const tell of this.listeners) {
            // Copied, so that tabs can't share an object by accident.
            if (tell !== onNews) setImmediate(() => tell(structuredClone(news) as never));
          }
        };
      },
      claim: async (name) => {
        if (!this.claims.has(name)) this.claims.set(name, tab);
        return this.claims.get(name) === tab;
      },
      release: (name) => void this.claims.delete(name),
      onOtherEnded() {},
      setTitle() {},
    };
    return tab;
  }
}
