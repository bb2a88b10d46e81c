import type { RawGeolocation, RawTimestamp } from './value';

type RawPlanningResourceBase = {
  /** The document's own id. */
  id: string;
  poolId: string;
  name: string;
  enabled: boolean;
  archived: boolean;
  updatedAt: RawTimestamp;
};

export type RawResourceIcon = 'person' | 'truck' | 'tools';

/** A member of the pool, or something with a name: a team, a truck, a tool. */
export type RawPlanningResource =
  | (RawPlanningResourceBase & { type: 'user'; userId: string })
  | (RawPlanningResourceBase & { type: 'named'; icon: RawResourceIcon; createdAt: RawTimestamp });

export type RawAssignationDetails = {
  /** The document's own id. */
  id: string;
  poolId: string;
  /** The member whose planning shows it; none for what isn't a person. */
  userId?: string;
  resourceId: string;
  /** Assignations of one activity share its name, emoji and colour. */
  activityId: string;
  activityName: string;
  emoji: string;
  color: string;
  timespan: { start: RawTimestamp; end: RawTimestamp };
  roomId?: string;
  /** Of work in a room that is gone: who may still know of it, besides the member whose work it is. */
  visibleFor?: readonly string[];
  hasAccessToRoom: boolean;
  geolocation?: RawGeolocation;
  updatedAt: RawTimestamp;
};
