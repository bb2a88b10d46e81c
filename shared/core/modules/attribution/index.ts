import { installAttribution } from 'platform/analytics';

/** Tells the service that knows which advertisement led to an install what people then did. */
export const appsFlyer = {
  logEvent: (name: string, values: Readonly<Record<string, unknown>>): Promise<void> =>
    installAttribution.logEvent(name, values),
};

type TagManager = { event(name: string, parameters: Readonly<Record<string, unknown>>): Promise<void> };

/** Tags measure web pages: on the phone there are none to tell of an event. */
export class StubGoogleTagManager implements TagManager {
  async event(): Promise<void> {}
}

export const googleTagManager: TagManager = new StubGoogleTagManager();
