/**
 * Describes a monitoring client whose calls all answer with promises. A span is closed by the id
 * that startSpan resolves to, while a view has no id and is described anew to stopView. Passing
 * null to setUser leaves no user, and only logError takes a severity.
 */
export type MonitoringContext = Readonly<Record<string, unknown>>;
export type MonitoringSeverity = 'critical' | 'error' | 'warning' | 'info';

export interface MonitoringClient {
  initialise(environmentName: string, configuration: MonitoringContext): Promise<void>;
  setUser(user: { id: string } | null): Promise<void>;
  startView(view: { key: string; name: string; params?: unknown }): Promise<void>;
  stopView(view: { key: string; name: string; params?: unknown }): Promise<void>;
  /** Resolves to the id of the span. */
  startSpan(operation: string, context: MonitoringContext): Promise<string>;
  stopSpan(spanId: string, context: MonitoringContext): Promise<void>;
  addAction(type: string, message: string, context: MonitoringContext): Promise<void>;
  logInfo(message: string, context: MonitoringContext): Promise<void>;
  addError(error: Error, context: MonitoringContext): Promise<void>;
  logError(error: Error, severity: MonitoringSeverity, context: MonitoringContext): Promise<void>;
}
