import { device } from '../device';
import { reportEvent } from '../internal/outsideEvents';
import type { MonitoringClient } from './contract';

export type * from './contract';

let environmentName: string | undefined;
let user: { id: string } | null = null;

const report = (name: string, details: Record<string, unknown>) =>
  reportEvent('monitoring', name, { ...details, user, environmentName });

/** Errors have no members of their own that JSON would write. */
const describeError = ({ name, message, stack }: Error) => ({ name, message, stack });

export const monitoring: MonitoringClient = {
  /** The configuration holds the service's token: it stays here. */
  async initialise(name) {
    environmentName = name;
    report('start', { version: device.version });
  },
  async setUser(newUser) {
    user = newUser;
  },
  startView: async (view) => report('start view', { view }),
  stopView: async (view) => report('stop view', { view }),
  async startSpan(operation, context) {
    const spanId = device.randomUuid();
    report('start span', { spanId, operation, context });
    return spanId;
  },
  stopSpan: async (spanId, context) => report('stop span', { spanId, context }),
  addAction: async (type, message, context) => report('action', { type, message, context }),
  logInfo: async (message, context) => report('info', { message, context }),
  addError: async (error, context) => report('error event', { error: describeError(error), context }),
  logError: async (error, severity, context) => report('error', { error: describeError(error), severity, context }),
};
