import { useEffect, useRef } from 'react';
import { trackEvent } from './analytics';
import { TIMINGS_VERBOSE } from './buildSwitches';

/** Spans of one type that can be open side by side add what tells them apart: ["send_message", id]. */
export type SpanLabel = string | readonly [type: string, ...rest: string[]];
type SpanContext = Readonly<Record<string, unknown>>;

const openSpans = new Map<string, { startedAt: number; context: SpanContext }>();

const typeOf = (label: SpanLabel) => (typeof label === 'string' ? label : label[0]);
const keyOf = (label: SpanLabel) => (typeof label === 'string' ? label : label.join('-'));

function startSpan(label: SpanLabel, context: SpanContext = {}): void {
  openSpans.set(keyOf(label), { startedAt: Date.now(), context });
}

/** Does nothing for a span that was never started. */
function stopSpan(label: SpanLabel, context: SpanContext = {}): void {
  const span = openSpans.get(keyOf(label));
  if (span) manuallyRegisterSpan(label, Date.now() - span.startedAt, { ...span.context, ...context });
}

function manuallyRegisterSpan(label: SpanLabel, duration: number, context: SpanContext = {}): void {
  const key = keyOf(label);
  openSpans.delete(key);
  if (TIMINGS_VERBOSE) console.log(`-- Span ${key}: ${duration} ${JSON.stringify(context)}`);
  trackEvent({ ...context, eventName: 'Performance span', span_type: typeOf(label), duration_ms: duration });
}

/** Measures from `startedAt` to the end of the component's first render. */
function useManualSpanAfterRender(label: SpanLabel, startedAt: number): void {
  const isRegistered = useRef(false);
  useEffect(() => {
    if (isRegistered.current) return;
    isRegistered.current = true;
    manuallyRegisterSpan(label, Date.now() - startedAt);
  }, [label, startedAt]);
}

/** How long people wait for the app, sent to the product analytics. */
export const Timings = { startSpan, stopSpan, manuallyRegisterSpan, useManualSpanAfterRender };
