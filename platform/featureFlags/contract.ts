export type FlagMap = Readonly<Record<string, unknown>>;
export type FlagContext = { kind: 'multi'; platform: { key: string }; user?: Readonly<Record<string, unknown>> };

export interface FlagClient {
  /** A second call rejects with the message "LaunchDarkly SDK already initialized". */
  configure(
    settings: { mobileKey: string; debugMode: boolean; enableAutoEnvAttributes: boolean },
    context: FlagContext,
    timeout: number,
  ): Promise<void>;
  identify(context: FlagContext): Promise<void>;
  allFlags(): Promise<FlagMap>;
  registerAllFlagsListener(key: string, listener: () => void): void;
  unregisterAllFlagsListener(key: string): void;
}
