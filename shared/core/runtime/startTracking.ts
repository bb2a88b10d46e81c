import { links } from 'platform/links';
import { useEffect } from 'react';
import { appStart } from './appStart';
import { DatadogService } from './monitoring';

type PlatformStartContext = { startedBy: 'default' | 'notification' };

/** What opened the app. A notification that did so says so here. */
export const platformStartContext: PlatformStartContext = { startedBy: 'default' };

/** Each milestone counts for one kind of start only: the others lead elsewhere first. */
const milestones = {
  performances_home: { startedBy: 'default', tracked: false },
  performances_first_message_fetch: { startedBy: 'notification', tracked: false },
};
export type StartMilestone = keyof typeof milestones;

let shouldTrack = true;

/** Reports how long after its start the app reached the milestone, once per process. */
export function trackSinceAppStarted(name: StartMilestone): void {
  const milestone = milestones[name];
  if (!shouldTrack || milestone.tracked || milestone.startedBy !== platformStartContext.startedBy) return;
  milestone.tracked = true;
  DatadogService.log({
    type: 'action',
    actionType: 'custom',
    message: name,
    context: { time: Date.now() - appStart.applicationStarted },
  }).catch(console.error);
}

export function useTrackSinceAppStarted(name: StartMilestone): void {
  useEffect(() => trackSinceAppStarted(name), [name]);
}

/** For a start with a detour, such as a sign-in: its times would say nothing about the app's speed. */
export function invalidateStartTimeTracking(): void {
  shouldTrack = false;
}

export function useInvalidatePerformanceTrackingOnInitialUrl(): void {
  useEffect(() => {
    links
      .getInitialUrl()
      .then((url) => {
        if (url) invalidateStartTimeTracking();
      })
      .catch(console.error);
  }, []);
}
