/*
 * Wraps the back end's planning calls in two sets of functions, one for resources and one for
 * assignations, through which the offline operations send their changes. Creations resolve with
 * the new id. Edits resolve with the time of the change, turned from text into a Date, so that it
 * can be compared with the updatedAt of an assignation. Where a call wants start and end side by
 * side, the timespan is taken apart here.
 */
import { type Answer, type CallArguments, httpsCallable, type Payload } from '../../backend/callApi';
import type { PlanningCalls } from '../../backend/raw/calls';
import type { Timespan } from './types';

/**
 * A call whose answer is not text maps to never and drops out of the union. So givesChangeTime
 * refuses createNamedActivity at compile time, as that one answers with an object.
 */
type Edit = { [Name in keyof PlanningCalls]: Answer<Name> extends string ? Name : never }[keyof PlanningCalls];

/** Planning calls answer with the mere time of their change. */
const givesChangeTime =
  <Name extends Edit>(name: Name) =>
  async (...payload: CallArguments<Name>): Promise<{ updatedAt: Date }> => {
    const { data } = await httpsCallable(name)(...payload);
    return { updatedAt: new Date(data) };
  };

const createNamedResource = httpsCallable('createNamedResource');

export const ResourceAPI = {
  createResource: async (payload: Payload<'createNamedResource'>) => ({
    id: (await createNamedResource(payload)).data,
  }),
  enableResource: givesChangeTime('enableResource'),
  editNamedResourceName: givesChangeTime('editNamedResourceName'),
  editNamedResourceIcon: givesChangeTime('editNamedResourceIcon'),
  archiveNamedResource: givesChangeTime('archiveNamedResource'),
};

type NamedActivity = { resourceId: string; name: string; emoji: string; timespan: Timespan; color?: string };
type RoomAssignation = { resourceId: string; roomId: string; timespan: Timespan };

const createNamedActivity = httpsCallable('createNamedActivity');
const createAssignationFromRoom = httpsCallable('createAssignationFromRoom');
const searchPlanningRoom = httpsCallable('searchPlanningRoom');
const editAssignationTimespan = givesChangeTime('editAssignationTimespan');

export const AssignationDetailsAPI = {
  /** Resolves with the assignation's id. */
  createNamed: async ({ resourceId, name, emoji, timespan: { start, end }, color }: NamedActivity) =>
    (await createNamedActivity({ resourceId, name, emoji, start, end, color })).data.assignationId,
  // The operation hands over its whole payload, name and emoji included, and only the fields
  // picked here are sent.
  createFromRoomId: async ({ resourceId, roomId, timespan: { start, end } }: RoomAssignation) =>
    (await createAssignationFromRoom({ resourceId, roomId, start, end })).data.assignationId,
  searchRoom: async (payload: Payload<'searchPlanningRoom'>) => (await searchPlanningRoom(payload)).data,
  editAssignationRoom: givesChangeTime('editAssignationRoom'),
  // Inside, the bare name means the constant above and not this method, so it does not call
  // itself.
  editAssignationTimespan: ({
    assignationId,
    timespan: { start, end },
  }: {
    assignationId: string;
    timespan: Timespan;
  }) => editAssignationTimespan({ assignationId, start, end }),
  editNamedActivityEmoji: givesChangeTime('editNamedActivityEmoji'),
  editNamedActivityName: givesChangeTime('editNamedActivityName'),
  editActivityColor: givesChangeTime('editActivityColor'),
  deleteAssignation: givesChangeTime('deleteAssignation'),
};
