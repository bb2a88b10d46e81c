/*
 * Describes each change to assignations as an offline operation: what it is dispatched with, how
 * the assignations are expected to look meanwhile, and which call sends it. Room and timespan
 * belong to one assignation and are edited by its id. Emoji, name and colour belong to an
 * activity, so those edits touch each assignation that shares the activityId. They also say when
 * the rows of the back end have caught up, by comparing updatedAt with the time the call answered
 * with.
 */
import {
  CreateOneOperationBuilder,
  DeleteOneOperationBuilder,
  EditOneOperationBuilder,
  EditOperationBuilder,
} from '../../../offline/builders';
import { replaceIdInData } from '../../../offline/plainData';
import type { Aggregates } from '../../../offline/types';
import { AssignationDetailsAPI } from '../api';
import type { AssignationDetails, Timespan } from '../types';

/**
 * For a named activity that is dispatched without a colour.
 */
const YELLOW_ZELFOR = '#F1CB46';
/**
 * For work in a room that has no colour in the planning yet.
 */
const BLUE_AZURE = '#3A83F7';

/** What operations look up once, when they are dispatched. */
export type AssignationDetailsDependencies = {
  /** The colour in which the planning shows the room already. */
  selectActivityColorFromRoomId(roomId: string): string | undefined;
};

type Assignations = Aggregates<AssignationDetails>;
type Change = { updatedAt: Date };

/**
 * Gives an empty list for an activity that is not planned anywhere, and the edits then change
 * nothing.
 */
const findByActivity = (assignations: Assignations, activityId: string) =>
  Object.values(assignations).filter((assignation) => assignation.activityId === activityId);

/**
 * An equal time counts, since the row that carries the change may bear the very time the call
 * answered with. With a change of the 3rd, a row of the 1st is too old and one of the 3rd will do.
 * A missing assignation is never new enough.
 */
const isAtLeast = (assignation: AssignationDetails | undefined, { updatedAt }: Change) =>
  assignation !== undefined && assignation.updatedAt >= updatedAt;

const editOne = () => EditOneOperationBuilder.create<AssignationDetails>();

/** A change to all assignations of an activity. */
const editActivity = <Payload extends { activityId: string }>() =>
  EditOperationBuilder.create<AssignationDetails>().payload<Payload>({
    replaceId: replaceIdInData,
    // The payload names an activity and no assignation, so it has to say itself which id it
    // concerns. A named activity that was just created bears its provisional id as activityId, and
    // replaceId puts the final id in its place before a waiting edit is sent.
    gatherIds: ({ activityId }) => [activityId],
  });

/**
 * One row that is new enough will do, even if others of the activity are older. Without any row
 * the answer is false.
 */
const isOneChanged = (assignations: Assignations, { activityId }: { activityId: string }, change: Change) =>
  findByActivity(assignations, activityId).some((assignation) => isAtLeast(assignation, change));

/**
 * Creations resolve with the id from the back end, which takes the place of the provisional one.
 * The colour of a room is looked up at dispatch: if quay is shown in #863B10, new work there gets
 * that too, while undefined for an unplanned room lets the default in expected apply.
 */
export const assignationDetailsOperations = {
  createNamed: CreateOneOperationBuilder.create<AssignationDetails>()
    .payload<{ name: string; emoji: string; timespan: Timespan; resourceId: string; color?: string }>({
      replaceId: replaceIdInData,
    })
    .expected(({ id, name, emoji, timespan, resourceId, color = YELLOW_ZELFOR }) => ({
      id,
      activityId: id,
      activityName: name,
      emoji,
      color,
      resourceId,
      timespan,
      hasAccessToRoom: false,
      updatedAt: new Date(),
    }))
    .mutate((activity) => AssignationDetailsAPI.createNamed(activity)),

  createFromRoomId: CreateOneOperationBuilder.create<AssignationDetails>()
    .payload<{ name: string; emoji: string; resourceId: string; roomId: string; timespan: Timespan }>({
      replaceId: replaceIdInData,
    })
    .dependsOn<AssignationDetailsDependencies>()
    .augment(({ roomId }, { selectActivityColorFromRoomId }) => ({ color: selectActivityColorFromRoomId(roomId) }))
    .expected(({ id, name, emoji, resourceId, roomId, timespan, color = BLUE_AZURE }) => ({
      id,
      // Only the back end knows whether the room has one.
      activityId: 'temp',
      activityName: name,
      emoji,
      color,
      resourceId,
      timespan,
      roomId,
      hasAccessToRoom: false,
      updatedAt: new Date(),
    }))
    .mutate((assignation) => AssignationDetailsAPI.createFromRoomId(assignation)),

  changeRoom: editOne()
    .payload<{ id: string; roomId: string; name: string }>()
    .expected((assignation, { roomId, name }) => {
      assignation.roomId = roomId;
      // The name is for display on the device meanwhile; the call is given the room's id alone.
      assignation.activityName = name;
    })
    .mutate(({ id: assignationId, roomId }) => AssignationDetailsAPI.editAssignationRoom({ assignationId, roomId })),

  editTimespan: editOne()
    .payload<{ id: string; timespan: Timespan }>()
    .expected((assignation, { timespan }) => {
      assignation.timespan = timespan;
    })
    .mutate(({ id: assignationId, timespan }) =>
      AssignationDetailsAPI.editAssignationTimespan({ assignationId, timespan }),
    ),

  editEmoji: editActivity<{ activityId: string; emoji: string }>()
    .expected((assignations, { activityId, emoji }) => {
      for (const assignation of findByActivity(assignations, activityId)) assignation.emoji = emoji;
    })
    .mutate(({ activityId, emoji }) => AssignationDetailsAPI.editNamedActivityEmoji({ activityId, emoji }))
    .acknowledgeOn(isOneChanged),

  editName: editActivity<{ activityId: string; name: string }>()
    .expected((assignations, { activityId, name }) => {
      for (const assignation of findByActivity(assignations, activityId)) assignation.activityName = name;
    })
    .mutate(({ activityId, name }) => AssignationDetailsAPI.editNamedActivityName({ activityId, name }))
    .acknowledgeOn(isOneChanged),

  changeColor: editActivity<{ activityId: string; color: string }>()
    .expected((assignations, { activityId, color }) => {
      for (const assignation of findByActivity(assignations, activityId)) assignation.color = color;
    })
    .mutate(({ activityId, color }) => AssignationDetailsAPI.editActivityColor({ activityId, color }))
    .acknowledgeOn((assignations, { activityId }, change) =>
      isAtLeast(findByActivity(assignations, activityId)[0], change),
    ),

  delete: DeleteOneOperationBuilder.create()
    .payload()
    .mutate(({ id: assignationId }) => AssignationDetailsAPI.deleteAssignation({ assignationId })),
};
