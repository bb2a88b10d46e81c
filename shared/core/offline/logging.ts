/** Where the offline engine's lines and events go. It runs without either, so that a start can choose before it loads. */
export interface OfflineLogger {
  log(...values: unknown[]): void;
  warn(...values: unknown[]): void;
  error(...values: unknown[]): void;
  createSubLogger(namespaces: readonly string[]): OfflineLogger;
}

export type OfflineTrackingEvent = {
  feature: string;
  level: 'info';
  log: string;
  data?: Readonly<Record<string, unknown>>;
};

export const noopLogger: OfflineLogger = {
  log() {},
  warn() {},
  error() {},
  createSubLogger: () => noopLogger,
};

/** Read at each use: a logger derived from an earlier one stays what it was. */
export const registeredLogger = { current: noopLogger };

export function replaceLogger(logger: OfflineLogger): void {
  registeredLogger.current = logger;
}

export const registeredTracking: { current: (event: OfflineTrackingEvent) => void } = { current() {} };

export function replaceTracking(track: (event: OfflineTrackingEvent) => void): void {
  registeredTracking.current = track;
}
