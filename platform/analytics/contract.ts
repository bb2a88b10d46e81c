/**
 * Describes three outlets for usage data. Only the first keeps a context: what its setters were
 * told goes along with later `track` calls until `resetTrackContext` empties it.
 */
export type EventProperties = Record<string, unknown>;

export interface ProductAnalytics {
  track(name: string, properties: EventProperties): Promise<void>;
  identify(userId: string): Promise<void>;
  updatePermissions(): Promise<void>;
  setTrackContextFeatureFlags(flags: Record<string, unknown>): void;
  setTrackContextCurrentPool(pool: { id: string; name: string; role: string }): void;
  enterRoom(roomId: string, title?: string): void;
  /**
   * Does nothing unless this is the current room: after entering A, then B, a late leave of A
   * keeps B.
   */
  leaveRoom(roomId: string): void;
  resetTrackContext(): void;
}

export interface CloudAnalytics {
  setUserProperties(properties: Record<string, string>): Promise<void>;
  logEvent(name: string): Promise<void>;
}

export type AttributionSettings = {
  devKey: string;
  isDebug: boolean;
  appId: string;
  onInstallConversionDataListener: boolean;
  onDeepLinkListener: boolean;
  timeToWaitForATTUserAuthorization: number;
};

export interface InstallAttribution {
  initialise(settings: AttributionSettings): Promise<string>;
  logEvent(name: string, values: EventProperties): Promise<void>;
}
