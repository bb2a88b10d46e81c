import type { Tabs } from 'platform/tabs/contract';
import { ExplainedError } from './errorStrategy';
import type { TaskManager } from './taskManager';
import type { OfflineTask } from './types';

export type Success = { outcome: 'succeeded'; task: OfflineTask; result: unknown };

/** What became of a task. An error arrives as its explanation: it would lose its kind on the way. */
type News = Success | { outcome: 'failed' | 'skipped'; task: OfflineTask; explanation?: string };

/**
 * The tabs of a browser share a queue, and one of them does what all have put there. The others hear of it, as if they had
 * done it themselves: their screens may show the same work, and go on by the ids that the back end has given.
 */
export function connectTabs({ name, user, ...manager }: TaskManager, tabs: Tabs): (news: News) => void {
  function hear(news: News): Promise<void> | undefined {
    const { task } = news;
    if (task.userId !== user.getId()) return undefined;
    if (news.outcome === 'succeeded') return manager.onTaskSucceeded.trigger(task, news.result);
    const { explanation } = news;
    const error = explanation === undefined ? new Error('Refused') : new ExplainedError(explanation);
    return (news.outcome === 'failed' ? manager.onTaskFailed : manager.onTaskSkipped).trigger(task, error);
  }
  return tabs.connect<News>(`offline-${name}`, (news) => {
    hear(news)?.catch((error) => console.error('Cannot take over what another tab has done', error));
  });
}

export const explain = (error: unknown) => (error instanceof ExplainedError ? error.message : undefined);
