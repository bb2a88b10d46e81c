import { useEffect, useRef } from 'react';
import { type TrackedEvent, trackEvent } from '../../runtime/analytics';

/** Tracks the event when it comes and whenever its content changes. */
export function useTrackEventOnceWithData(event: TrackedEvent | undefined): void {
  const content = event && JSON.stringify(event);
  useEffect(() => {
    if (content) trackEvent(JSON.parse(content));
  }, [content]);
}

/** Tracks the event each time the condition becomes true. */
export function useTrackEventOnceConditionnally(event: TrackedEvent, condition: boolean): void {
  useTrackEventOnceWithData(condition ? event : undefined);
}

/** Tracks the event as it is when the component is first drawn. */
export function useTrackEventOnce(event: TrackedEvent): void {
  const first = useRef(event);
  useEffect(() => trackEvent(first.current), []);
}

/**
 * An effect that runs while drawing whenever the content of the values has changed: a component's before that of the
 * components inside it, where React's own effects go the other way.
 */
export function useEffectCallOrdered(effect: () => undefined | (() => void), values: readonly unknown[]): void {
  const last = useRef<{ content: string; cleanUp: undefined | (() => void) }>(undefined);
  const content = JSON.stringify(values);
  if (last.current?.content === content) return;
  last.current?.cleanUp?.();
  last.current = { content, cleanUp: effect() };
}

let lastTrackedPage: string | undefined;

type PageOptions = {
  /** What the page shows: another one counts as another view. */
  readonly identifier?: string;
  readonly shouldTrack?: boolean;
};

export function useTrackPage(page: string, { identifier, shouldTrack = true }: PageOptions = {}): void {
  useEffectCallOrdered(() => {
    if (!shouldTrack) return undefined;
    trackEvent({ eventName: 'View Page', page, last_tracked_page: lastTrackedPage });
    lastTrackedPage = page;
    return undefined;
  }, [page, shouldTrack, identifier]);
}
