/** Of which only these two are asked for: the phone tells more. */
export type Position = { coords: { latitude: number; longitude: number } };

export interface DeviceLocation {
  /**
   * Follows the phone as precisely as it can until the answer is called. Asks for no permission, but for the phone's
   * location to be turned on. Rejects when it can't even start.
   */
  watch(onPosition: (position: Position) => void, onError: (error: unknown) => void): Promise<() => void>;
}
