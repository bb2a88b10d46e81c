/*
 * Maps the name of each planning call to the payload it takes and the answer it gives. Changes to
 * what already exists go through `Edit`, so they answer with a bare `RawTimestamp`, whereas the
 * calls that create answer with an id and the room search with a list.
 */
import type { RawResourceIcon } from '../planning';
import type { RawTimestamp } from '../value';

type Span = { start: RawTimestamp; end: RawTimestamp };

/** Each edit answers with the update time of what it wrote. */
type Edit<Payload> = { payload: Payload; answer: RawTimestamp };

export type PlanningCalls = {
  archiveNamedResource: Edit<{ resourceId: string; archived: boolean }>;
  createAssignationFromRoom: {
    payload: Span & { resourceId: string; roomId: string };
    answer: { assignationId: string };
  };
  createNamedActivity: {
    payload: Span & { resourceId: string; name: string; emoji: string; color?: string };
    /**
     * The id is the assignation's, not the activity's, so it fits `editAssignationRoom` or
     * `deleteAssignation` but not `editActivityColor`, which asks for an `activityId`.
     */
    answer: { assignationId: string };
  };
  /** Answers with the new resource's id. */
  createNamedResource: { payload: { poolId: string; name: string; icon: RawResourceIcon }; answer: string };
  deleteAssignation: Edit<{ assignationId: string }>;
  editActivityColor: Edit<{ activityId: string; color: string }>;
  editAssignationRoom: Edit<{ assignationId: string; roomId: string }>;
  editAssignationTimespan: Edit<Span & { assignationId: string }>;
  editNamedActivityEmoji: Edit<{ activityId: string; emoji: string }>;
  editNamedActivityName: Edit<{ activityId: string; name: string }>;
  editNamedResourceIcon: Edit<{ resourceId: string; icon: RawResourceIcon }>;
  editNamedResourceName: Edit<{ resourceId: string; name: string }>;
  enableResource: Edit<{ resourceId: string; enabled: boolean }>;
  /** Rooms that something can be planned for. */
  searchPlanningRoom: {
    payload: { poolId: string; search: string };
    answer: readonly { id: string; name: string; emoji?: string }[];
  };
};
