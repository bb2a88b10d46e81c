/*
 * Passes permission questions on to the platform and tells listeners when something may have
 * changed. The shared instance holds one list of listeners, called after an answered request and
 * when the platform's own subscription fires. The static helpers need no instance: one ranks
 * statuses by `permissionOrder`, the other turns a status into a yes or no.
 */
import { devicePermissions } from 'platform/permissions';
import type { PermissionStatus, PermissionType } from 'platform/permissions/contract';

export type { PermissionStatus, PermissionType };

/** From worst to best. */
export const permissionOrder = ['unavailable', 'blocked', 'denied', 'limited', 'granted'] as const;

export class Permissions {
  private permissionRequestedListeners: (() => void)[] = [];
  private isFollowing = false;

  /** The worst status of all. */
  static reduceMultiplePermissionStatus(statuses: Readonly<Record<string, PermissionStatus>>): PermissionStatus {
    const given = new Set(Object.values(statuses));
    // Searches in the order of the ranking, not of the input: of granted and blocked, `blocked` is
    // met first.
    return permissionOrder.find((status) => given.has(status)) ?? 'granted';
  }

  static convertStatusToBoolean(status: PermissionStatus | undefined, acceptLimited = true): boolean {
    return status === 'granted' || (acceptLimited && status === 'limited');
  }

  statusOf(type: PermissionType): Promise<PermissionStatus> {
    return devicePermissions.statusOf(type);
  }

  async request(type: PermissionType): Promise<PermissionStatus> {
    const status = await devicePermissions.request(type);
    // Comes after the answer, so a request that rejects tells nobody.
    this.requestedPermissions();
    return status;
  }

  /** The phone doesn't ask again for a blocked permission: only its settings give it back. */
  handleEnableBlockedPermission(_type: PermissionType): Promise<boolean> {
    return devicePermissions.openSettings();
  }

  /** Also hears of what the user changes beside the app. */
  addOnPermissionRequestListener(listener: () => void): () => void {
    // Subscribes once per instance; a second subscription would call each listener twice per
    // change.
    if (!this.isFollowing) devicePermissions.subscribe?.(() => this.requestedPermissions());
    this.isFollowing = true;
    this.permissionRequestedListeners.push(listener);
    return () => {
      const position = this.permissionRequestedListeners.indexOf(listener);
      if (position >= 0) this.permissionRequestedListeners.splice(position, 1);
    };
  }

  requestedPermissions(): void {
    // Goes through a copy, since a listener that leaves while being called would make the loop
    // skip the next one.
    for (const listener of [...this.permissionRequestedListeners]) listener();
  }
}

export const permissions = new Permissions();
