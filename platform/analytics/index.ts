import { deliverEvent, reportEvent } from '../internal/outsideEvents';
import { devicePermissions } from '../permissions';
import type { CloudAnalytics, InstallAttribution, ProductAnalytics } from './contract';

export type * from './contract';

const permissionTypes = ['camera', 'audio_recording', 'location', 'notification', 'photo_library'] as const;

type TrackContext = {
  userId?: string;
  flags?: Record<string, unknown>;
  pool?: { id: string; name: string; role: string };
  room?: { id: string; title?: string };
};

/** Where the user is: it goes along with every event. */
let context: TrackContext = {};

export const productAnalytics: ProductAnalytics = {
  async track(name, properties) {
    reportEvent('analytics', name, { properties, context });
  },
  async identify(userId) {
    context = { ...context, userId };
    reportEvent('analytics', 'identify', { userId });
  },
  async updatePermissions() {
    const statuses = await Promise.all(
      permissionTypes.map(async (type) => [type, await devicePermissions.statusOf(type)] as const),
    );
    reportEvent('analytics', 'permissions', { ...Object.fromEntries(statuses), context });
  },
  setTrackContextFeatureFlags(flags) {
    context = { ...context, flags };
  },
  setTrackContextCurrentPool(pool) {
    context = { ...context, pool };
  },
  enterRoom(id, title) {
    context = { ...context, room: { id, title } };
  },
  leaveRoom(id) {
    if (context.room?.id === id) context = { ...context, room: undefined };
  },
  resetTrackContext() {
    context = {};
  },
};

export const cloudAnalytics: CloudAnalytics = {
  async setUserProperties(properties) {
    reportEvent('cloud-analytics', 'user properties', properties);
  },
  async logEvent(name) {
    reportEvent('cloud-analytics', name);
  },
};

export const installAttribution: InstallAttribution = {
  /** The settings hold the service's key: they stay here. */
  async initialise() {
    reportEvent('attribution', 'start');
    return 'Success';
  },
  logEvent: (name, values) => deliverEvent('attribution', name, values),
};
