export type FlagMap = Readonly<Record<string, unknown>>;
export type FlagContext = { kind: 'multi'; platform: { key: string }; user?: Readonly<Record<string, unknown>> };

export interface FlagClient {
  /**
   * Resolves with the first flags, or after `timeout` seconds without them: then they come as a change. A second call
   * rejects with the message "LaunchDarkly SDK already initialized".
   */
  configure(
    settings: { mobileKey: string; debugMode: boolean; enableAutoEnvAttributes: boolean },
    context: FlagContext,
    timeout: number,
  ): Promise<void>;
  /** Without network the flags of before stay, and the new ones come as a change. */
  identify(context: FlagContext): Promise<void>;
  /** Waits for the first flags, so that nobody takes "not known yet" for "none". */
  allFlags(): Promise<FlagMap>;
  registerAllFlagsListener(key: string, listener: () => void): void;
  unregisterAllFlagsListener(key: string): void;
}
