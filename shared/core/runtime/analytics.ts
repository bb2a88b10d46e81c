import { cloudAnalytics, productAnalytics } from 'platform/analytics';
import { ANALYTICS_VERBOSE } from './buildSwitches';

/** A phrase such as "Create Conversation", with properties named in lower snake case. */
export type TrackedEvent = { eventName: string; [property: string]: unknown };

/** Never waits and never fails: what people do must not depend on whether it could be counted. */
export function trackEvent({ eventName, ...properties }: TrackedEvent): void {
  productAnalytics.track(eventName, properties).catch((error) => console.error('trackEvent', error));
}

function cleanParam(value: unknown): string {
  if (value === null) return 'NULL';
  if (value === undefined) return 'UNDEFINED';
  if (typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean') return String(value);
  console.warn('cannot log to analytics:', value);
  return 'INVALID_VALUE';
}

export const AnalyticsUtils = Object.freeze({
  /** The cloud analytics only take texts. */
  cleanParams: (params: Readonly<Record<string, unknown>>): Record<string, string> =>
    Object.fromEntries(Object.entries(params).map(([name, value]) => [name, cleanParam(value)])),
});

export class FirebaseAnalyticsService {
  async setUserProperties(properties: Readonly<Record<string, unknown>> = {}): Promise<void> {
    const params = AnalyticsUtils.cleanParams(properties);
    if (ANALYTICS_VERBOSE) console.log('setUserProperties', JSON.stringify(params));
    await cloudAnalytics.setUserProperties(params);
  }

  async logEvent(eventName: string): Promise<void> {
    await cloudAnalytics.logEvent(eventName);
  }
}

export const firebaseAnalytics = new FirebaseAnalyticsService();
