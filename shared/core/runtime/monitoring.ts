import { monitoring } from 'platform/monitoring';
import type { MonitoringClient, MonitoringContext, MonitoringSeverity } from 'platform/monitoring/contract';
import { DATADOG_VERBOSE } from './buildSwitches';
import { getEnvironment } from './environment';

const DEBOUNCE_TIMER = 10_000;

type MonitoredView = { name: string; key: string; params?: unknown };

type LogEntry = {
  message: string;
  context?: MonitoringContext;
  /** Links the entry to the open span of this operation. */
  operation?: string;
  /** Waits for a pause of ten seconds, then leaves together with its like. */
  isDebounced?: boolean;
} & ({ type: 'action'; actionType: string } | { type?: 'info' });

type ErrorReport = {
  error: Error | undefined;
  context?: MonitoringContext;
  severity?: MonitoringSeverity;
  operation?: string;
};

let instance: MonitoringClient | undefined;
let lastLogView: MonitoredView | undefined;
let debounceLogs: LogEntry[] = [];
let debounceLogId: ReturnType<typeof setTimeout> | undefined;
/** Ids of the open spans, by operation. */
const associatedSpanIds = new Map<string, string>();

function debug(...values: unknown[]): void {
  if (DATADOG_VERBOSE) console.log('DatadogService', ...values);
}

/** Nobody may suffer from a monitoring that is absent or fails: the caller sees success either way. */
async function tell<Answer>(failure: string, call: (client: MonitoringClient) => Promise<Answer>) {
  if (!instance) return undefined;
  try {
    return await call(instance);
  } catch (error) {
    debug(failure, error);
    return undefined;
  }
}

function withSpanId(context: MonitoringContext, operation?: string): MonitoringContext {
  const spanId = operation === undefined ? undefined : associatedSpanIds.get(operation);
  return spanId === undefined ? context : { spanId, ...context };
}

async function send(entry: LogEntry): Promise<void> {
  const context = withSpanId(entry.context ?? {}, entry.operation);
  await tell('Failed to log params', (client) =>
    entry.type === 'action'
      ? client.addAction(entry.actionType, entry.message, context)
      : client.logInfo(entry.message, context),
  );
}

function flushDebouncedLogs(): Promise<void> {
  const logs = debounceLogs;
  debounceLogs = [];
  return send({ message: 'Debounced logs', context: { logs } });
}

/** The one way to the monitoring service. Until `init` has created the client, calls have no effect. */
export const DatadogService = {
  debug,

  /** The only call that rejects: when the client can't start. */
  async init(configuration: MonitoringContext): Promise<void> {
    if (instance) return debug('Prevented duplicated init');
    const { DATADOG_ENABLED, DEPLOYMENT_ENVIRONMENT } = getEnvironment();
    if (!DATADOG_ENABLED) return debug(`Monitoring is disabled in ${DEPLOYMENT_ENVIRONMENT}`);
    debug('init');
    associatedSpanIds.clear();
    // Calls made while the client starts already go to it.
    instance = monitoring;
    await monitoring.initialise(DEPLOYMENT_ENVIRONMENT, configuration);
  },

  async setUser(user?: { id: string } | null): Promise<void> {
    debug('setUser', user);
    await tell('Failed to set user', (client) => client.setUser(user ?? null));
  },

  async startView(view: MonitoredView): Promise<void> {
    debug('startView', view.name);
    // A route that settles again, with other params say, is no new view.
    if (!instance || view.name === lastLogView?.name) return;
    lastLogView = view;
    await tell('Failed to complete start view logging', (client) => client.startView(view));
  },

  async stopView(view: MonitoredView): Promise<void> {
    debug('stopView', view.name);
    await tell('Failed to complete stop view logging', (client) => client.stopView(view));
  },

  /** Resolves to the span's id, or to nothing when none was opened. */
  async startSpan(operation: string, context: MonitoringContext = {}): Promise<string | undefined> {
    debug('startSpan', operation);
    const spanId = await tell('Failed to start span', (client) => client.startSpan(operation, context));
    if (spanId !== undefined) associatedSpanIds.set(operation, spanId);
    return spanId;
  },

  async endSpan(spanId: string, context: MonitoringContext = {}): Promise<void> {
    debug('endSpan', spanId);
    for (const [operation, id] of associatedSpanIds) {
      if (id === spanId) associatedSpanIds.delete(operation);
    }
    await tell('Failed to end span', (client) => client.stopSpan(spanId, context));
  },

  /** Forgets the span of one operation, or all of them. */
  async resetSpanCaches(operation?: string): Promise<void> {
    debug('resetSpanCaches', operation);
    if (operation === undefined) associatedSpanIds.clear();
    else associatedSpanIds.delete(operation);
  },

  async log(entry: LogEntry): Promise<void> {
    debug('log', entry.message);
    if (!entry.isDebounced) return send(entry);
    debounceLogs.push(entry);
    clearTimeout(debounceLogId);
    debounceLogId = setTimeout(flushDebouncedLogs, DEBOUNCE_TIMER);
  },

  async logError({ error, context = {}, severity = 'error', operation }: ErrorReport): Promise<void> {
    debug('logError', error?.message);
    if (!error?.message) return;
    const details = withSpanId({ ...context, severity }, operation);
    await tell('failed to log error', async (client) => {
      if (severity === 'critical' || severity === 'error') await client.addError(error, details);
      await client.logError(error, severity, details);
    });
  },
};
