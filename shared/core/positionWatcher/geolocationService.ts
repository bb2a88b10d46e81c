import { deviceLocation, type Position } from 'platform/location';
import { uuid } from '../runtime/device';
import type { Coordinates } from '../runtime/helpers';
import { Permissions, permissions } from '../runtime/permissions';
import { wait } from '../runtime/sagaHelpers';

/** Whoever can't find out goes without the place: nothing that waits for a position may fail for it. */
async function isPermitted(): Promise<boolean> {
  try {
    return Permissions.convertStatusToBoolean(await permissions.statusOf('location'));
  } catch (error) {
    console.error('Cannot read whether the place may be followed', error);
    return false;
  }
}

/**
 * Follows the phone while a screen needs its place. There is one watch for all, which ends with the last who needs it: a
 * place picker closes over an open camera. Each capture gets a request of its own, so that a photo bears the place where
 * it was taken, however late it is sent.
 */
export class GeolocationService {
  /** How long a capture waits for the first position, in milliseconds. */
  static readonly TIMEOUT_TO_RESOLVE_REQUEST_GEOLOCATION = 6000;
  /** By then, people on a site may have gone elsewhere. */
  static readonly LONGEST_USE_AFTER_WATCH = 120_000;

  /** Stops the running watch. */
  watchID: (() => void) | null = null;
  /** Settles with the running watch's first position or error. */
  firstPositionPromise: Promise<void> | null = null;
  currentPosition: Position | null = null;
  currentPositionIsLastWatch = true;
  readonly watchedPositionRequests = new Map<string, Promise<Coordinates | null>>();

  private assignedAt = 0;
  /** How many need the watch. */
  private users = 0;
  /** Counts starts and stops: whoever is slow to start may have been stopped already. */
  private turn = 0;

  assignCurrentPosition(position: Position): void {
    this.currentPosition = position;
    this.currentPositionIsLastWatch = false;
    this.assignedAt = Date.now();
  }

  async watchGeolocation(): Promise<void> {
    this.users += 1;
    if (this.watchID) return;
    this.turn += 1;
    const { turn } = this;
    const isOver = () => this.turn !== turn;
    if (!(await isPermitted()) || isOver()) return;

    let settle = () => {};
    this.firstPositionPromise = new Promise((resolve) => {
      settle = resolve;
    });
    try {
      const stop = await deviceLocation.watch(
        (position) => {
          if (isOver()) return;
          this.assignCurrentPosition(position);
          settle();
        },
        (error) => {
          console.error('error calling watchPosition', error);
          settle();
        },
      );
      if (isOver()) stop();
      else this.watchID = stop;
    } catch (error) {
      const { message, code } = error as Error & { code?: unknown };
      console.warn(`watchGeolocation :: ${message} (Code: ${code})`);
      settle();
    }
  }

  /** For a capture that is being made. */
  getWatchedPositionRequestId(): string {
    const id = uuid();
    const { TIMEOUT_TO_RESOLVE_REQUEST_GEOLOCATION } = GeolocationService;
    this.watchedPositionRequests.set(id, this.getWatchedPosition(TIMEOUT_TO_RESOLVE_REQUEST_GEOLOCATION));
    return id;
  }

  /** Only once: the request is forgotten. */
  async resolveWatchedPositionRequestId(id: string): Promise<Coordinates | undefined> {
    const request = this.watchedPositionRequests.get(id);
    if (!request) {
      console.warn('Geolocation request id was not found, maybe it was already resolved and is not accessible anymore');
      return undefined;
    }
    this.watchedPositionRequests.delete(id);
    return (await request) ?? undefined;
  }

  async getWatchedPosition(timeoutMs = 3000): Promise<Coordinates | null> {
    if (this.currentPositionIsLastWatch) await Promise.race([this.firstPositionPromise, wait(timeoutMs)]);
    if (!this.currentPosition || (this.currentPositionIsLastWatch && !(await this.isLastWatchUsable()))) return null;
    const { latitude, longitude } = this.currentPosition.coords;
    return latitude === 0 && longitude === 0 ? null : { latitude, longitude };
  }

  async unwatchGeolocation(): Promise<void> {
    this.users = Math.max(0, this.users - 1);
    if (this.users > 0) return;
    this.turn += 1;
    this.watchID?.();
    this.watchID = null;
    this.currentPositionIsLastWatch = true;
    this.firstPositionPromise = null;
  }

  /** An earlier watch's position still says where the phone is, if that was just now and is still nobody's secret. */
  private async isLastWatchUsable(): Promise<boolean> {
    return Date.now() - this.assignedAt <= GeolocationService.LONGEST_USE_AFTER_WATCH && (await isPermitted());
  }
}

export const geolocationService = new GeolocationService();
