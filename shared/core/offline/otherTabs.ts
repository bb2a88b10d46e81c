import type { Tabs } from 'platform/tabs/contract';
import { ExplainedError } from './errorStrategy';
import type { TaskManager } from './taskManager';
import type { OfflineTask } from './types';

export type Success = { outcome: 'succeeded'; task: OfflineTask; result: unknown };

/** What became of a task. An error arrives as its explanation: it would lose its kind on the way. */
type Outcome = Success | { outcome: 'failed' | 'skipped'; task: OfflineTask; explanation?: string };
type News = Outcome | { outcome: 'added' };

/**
 * The tabs of a browser share a queue, and one of them does what all have put there. The others hear of it, as if they had
 * done it themselves: their screens may show the same work, and go on by the ids that the back end has given.
 */
export function connectTabs(manager: TaskManager, tabs: Tabs): (news: News) => void {
  function hear(news: News): Promise<void> | undefined {
    // The tab whose turn it is may keep it for as long as a film takes.
    if (news.outcome === 'added') return void manager.wakeUp();
    const { task } = news;
    if (task.userId !== manager.user.getId()) return undefined;
    if (news.outcome === 'succeeded') return manager.onTaskSucceeded.trigger(task, news.result);
    const { explanation } = news;
    const error = explanation === undefined ? new Error('Refused') : new ExplainedError(explanation);
    return (news.outcome === 'failed' ? manager.onTaskFailed : manager.onTaskSkipped).trigger(task, error);
  }
  return tabs.connect<News>(`offline-${manager.name}`, (news) => {
    hear(news)?.catch((error) => console.error('Cannot take over what another tab has done', error));
  });
}

export const explain = (error: unknown) => (error instanceof ExplainedError ? error.message : undefined);
