import type { Geolocation } from '../../domain/geolocation';

export type Timespan = { readonly start: Date; readonly end: Date };

type AnyResource = {
  readonly id: string;
  name: string;
  readonly updatedAt: Date;
  enabled: boolean;
  archived: boolean;
};

export const resourceIcons = ['person', 'truck', 'tools'] as const;
export type ResourceIcon = (typeof resourceIcons)[number];

/** Whoever works, or what is worked with. */
export type PlanningResource =
  | (AnyResource & { readonly type: 'named'; icon: ResourceIcon; readonly createdAt: Date })
  /** Stands for a member of the pool. */
  | (AnyResource & { readonly type: 'user'; readonly userId: string });

/** That somebody or something is to work somewhere for a time. */
export type AssignationDetails = {
  readonly id: string;
  readonly updatedAt: Date;
  /** Assignations of one activity share its name, emoji and colour. */
  readonly activityId: string;
  activityName: string;
  emoji: string;
  /** "#F1CB46" */
  color: string;
  readonly resourceId: string;
  timespan: Timespan;
  /** What it's about, if that has a room. */
  roomId?: string;
  /** Whether the assigned person may open that room. */
  readonly hasAccessToRoom: boolean;
  readonly geolocation?: Geolocation;
};

/** An assignation on one of its days. */
export type DayAssignationDetails = AssignationDetails & { readonly day: Date };

/** A room that something can be planned for. */
export type PlanningRoom = {
  readonly id: string;
  readonly poolId: string;
  readonly emoji?: string;
  /** Empty when it has none. */
  readonly name: string;
  readonly geolocation?: Geolocation;
};

export const PLANNING_RESOURCES_REDUCER_NAME = 'planningResources';
export const PLANNING_ASSIGNATION_DETAILS_REDUCER_NAME = 'planningAssignationDetails';

/** By id. */
export type PlanningResources = Readonly<Record<string, PlanningResource>>;
export type AssignationDetailsById = Readonly<Record<string, AssignationDetails>>;

export type PlanningResourcesState = { resources: PlanningResources };

export type PlanningAssignationDetailsState = {
  assignationDetails: AssignationDetailsById;
  /** Whether anything is known of them. */
  fetched: boolean;
};

/** The parts of the store's state that this domain's selectors read. */
export type PlanningResourcesSlice = { [PLANNING_RESOURCES_REDUCER_NAME]: PlanningResourcesState };
export type PlanningAssignationDetailsSlice = {
  [PLANNING_ASSIGNATION_DETAILS_REDUCER_NAME]: PlanningAssignationDetailsState;
};
