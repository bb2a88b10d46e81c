import type { ComponentType } from 'react';

export type StartProperties = { applicationCreatedAt?: number; activityCreatedAt?: number };

export interface ApplicationShell {
  /** The supplier is called only once the phone asks for the interface. */
  registerRootComponent(name: string, supply: () => ComponentType<StartProperties>): void;
  /** Standard URL parsing and strong random numbers, for runtimes that lack them. */
  installRuntimeStandards(): void;
  /** Reports every change; true while the app is in the foreground and active. */
  onActiveChange(listener: (isActive: boolean) => void): () => void;
  /** For what the first screen can do without, and would have to share its thread with. */
  untilFirstScreen(): Promise<void>;
  hideSplashScreen(options: { fadeMs: number }): Promise<void>;
}
