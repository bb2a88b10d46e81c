/*
 * Serves the calls that build a workspace's planning: resources, which are people or named things,
 * and assignations, which put an activity on a resource for a span of time. An activity is either
 * named, with words and an emoji of its own, or taken from a room. The calls check rights through
 * the require functions or changeActivity before they write. Those that create answer with the new
 * id, the others with the update time.
 */
import type { PlanningCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { notFound } from '../../http/refusal';
import { colors } from '../../makers';
import { describeRoomWork, isComing } from '../../projections/planning';
import { documentId, emoji, shortText } from '../payloads';
import { requireGranted, requireRoom } from '../rights';
import { serve } from '../serve';
import type { CallContext } from '../types';
import { changeActivity, changeAssignation, changeResource, requireAssignation, requireResource } from './changes';

const name = shortText.min(1);
const icon = z.enum(['person', 'truck', 'tools']);
/**
 * Six hexadecimal digits in either case, such as "#00aaFF". Short forms like "#0af" are refused.
 */
const color = z.string().regex(/^#[0-9a-f]{6}$/i);
const span = { start: z.iso.datetime(), end: z.iso.datetime() };

/**
 * The payload brings ISO texts, while the documents hold dates, by which assignations can be
 * ordered.
 */
const toTimespan = ({ start, end }: { start: string; end: string }) => ({ start: new Date(start), end: new Date(end) });

/** A room is one activity, in one colour, whoever works there. */
function describeRoomActivity(context: CallContext, roomId: string, poolId: string, userId: string | undefined) {
  const room = requireRoom(context, roomId);
  // A room of another workspace is answered like an unknown one, even if the user may read it.
  // Otherwise an assignation could show a room from outside its workspace.
  if (room.poolId !== poolId) throw notFound('Room');
  // One assignation is enough, as those of a room share their activity id and colour. The one that
  // ends first is taken.
  const [planned] = context.documents
    .collection('planning-assignation-details-1n')
    .find({ equal: { roomId }, orderBy: [{ field: ['timespan', 'end'], descending: false }], limit: 1 });
  // If the room is planned already, its id and colour are used again, so that changeActivity
  // reaches all its assignations at once. The first time, the room gets a fresh id and blue.
  return {
    ...describeRoomWork(context.documents, room, userId),
    roomId,
    activityId: planned?.fields.activityId ?? context.createId(),
    color: planned?.fields.color ?? colors.blue,
  };
}

/** The planning is made by those who run the workspace. */
export const planningCallables = serve<Exclude<keyof PlanningCalls, 'searchPlanningRoom'>>({
  createNamedResource: {
    payload: z.object({ poolId: documentId, name, icon }),
    run(context, resource) {
      // There is no resource yet from which to read the workspace, so the right is checked for the
      // one in the payload.
      requireGranted(context, resource.poolId, 'Members.roles');
      const { documents, createId, now } = context;
      const id = createId();
      // Only named resources are made here. The type is what later lets changeResource rename or
      // archive them.
      documents.collection('planning-read-resource-1n').set(id, {
        ...resource,
        id,
        type: 'named',
        enabled: true,
        archived: false,
        createdAt: now,
        updatedAt: now,
      });
      return id;
    },
  },

  enableResource: {
    payload: z.object({ resourceId: documentId, enabled: z.boolean() }),
    // Without "named", so a resource that stands for a member can be switched off as well.
    run: (context, { resourceId, enabled }) => changeResource(context, resourceId, { enabled }),
  },

  editNamedResourceName: {
    payload: z.object({ resourceId: documentId, name }),
    run: (context, { resourceId, name }) => changeResource(context, resourceId, { name }, 'named'),
  },

  editNamedResourceIcon: {
    payload: z.object({ resourceId: documentId, icon }),
    run: (context, { resourceId, icon }) => changeResource(context, resourceId, { icon }, 'named'),
  },

  archiveNamedResource: {
    payload: z.object({ resourceId: documentId, archived: z.boolean() }),
    run: (context, { resourceId, archived }) => changeResource(context, resourceId, { archived }, 'named'),
  },

  createNamedActivity: {
    payload: z.object({ resourceId: documentId, name, emoji, color: color.optional(), ...span }),
    // The name is renamed on the way in because the document keeps it as activityName. What
    // remains in times is the start and the end.
    run(context, { resourceId, name: activityName, emoji, color = colors.yellow, ...times }) {
      // Workspace and member come from the resource, so the payload can't contradict it. For a
      // resource that stands for nobody, userId stays undefined.
      const { poolId, userId } = requireResource(context, resourceId);
      // One id serves both the assignation and its activity, because a named activity begins with
      // a single assignation. The activity calls find it by that id.
      const id = context.createId();
      context.documents.collection('planning-assignation-details-1n').set(id, {
        id,
        poolId,
        userId,
        resourceId,
        activityId: id,
        activityName,
        emoji,
        color,
        timespan: toTimespan(times),
        hasAccessToRoom: false,
        updatedAt: context.now,
      });
      return { assignationId: id };
    },
  },

  createAssignationFromRoom: {
    payload: z.object({ resourceId: documentId, roomId: documentId, ...span }),
    run(context, { resourceId, roomId, ...times }) {
      const { poolId, userId } = requireResource(context, resourceId);
      // Also checks that the user may see the room and that it lies in the resource's workspace,
      // before anything is written.
      const activity = describeRoomActivity(context, roomId, poolId, userId);
      const id = context.createId();
      context.documents.collection('planning-assignation-details-1n').set(id, {
        id,
        poolId,
        userId,
        resourceId,
        ...activity,
        timespan: toTimespan(times),
        updatedAt: context.now,
      });
      return { assignationId: id };
    },
  },

  editAssignationRoom: {
    payload: z.object({ assignationId: documentId, roomId: documentId }),
    run(context, { assignationId, roomId }) {
      const { poolId, userId } = requireAssignation(context, assignationId);
      // Activity id and colour change along with the room's description, so the assignation leaves
      // its old activity and joins that of the new room. Its resource and timespan stay.
      return changeAssignation(context, assignationId, describeRoomActivity(context, roomId, poolId, userId));
    },
  },

  editAssignationTimespan: {
    payload: z.object({ assignationId: documentId, ...span }),
    run(context, { assignationId, ...times }) {
      const assignation = requireAssignation(context, assignationId);
      // Taken from the stored assignation, so isComing below judges the old timespan and not the
      // one that is being set.
      const { roomId, userId } = assignation;
      // What is past shows the room as it was then.
      const isOutdated = roomId !== undefined && !isComing(assignation);
      // Once a past assignation is moved, its description is taken anew from the room. If the room
      // is gone, this is undefined and the old description stays.
      const room = isOutdated ? context.documents.collection('rooms').get(roomId)?.fields : undefined;
      const work = room && describeRoomWork(context.documents, room, userId);
      // Spreading an undefined work adds nothing, so for a named activity or one still to come
      // only the timespan changes.
      return changeAssignation(context, assignationId, { ...work, timespan: toTimespan(times) });
    },
  },

  editNamedActivityEmoji: {
    payload: z.object({ activityId: documentId, emoji }),
    // Refused for a room's activity, which isn't named here.
    run: (context, { activityId, emoji }) => changeActivity(context, activityId, { emoji }, 'named'),
  },

  editNamedActivityName: {
    payload: z.object({ activityId: documentId, name }),
    run: (context, { activityId, name: activityName }) =>
      changeActivity(context, activityId, { activityName }, 'named'),
  },

  editActivityColor: {
    payload: z.object({ activityId: documentId, color }),
    // Allowed for rooms too, since the colour belongs to the planning. All assignations of the
    // activity change together, which keeps a room in one colour.
    run: (context, { activityId, color }) => changeActivity(context, activityId, { color }),
  },

  deleteAssignation: {
    payload: z.object({ assignationId: documentId }),
    run(context, { assignationId }) {
      // Called for its refusals alone: an unknown id or a missing right ends the call before the
      // deletion.
      requireAssignation(context, assignationId);
      // Removes this one assignation; others of the same activity stay. After a room's last one is
      // deleted, planning it again starts with a new activity id and blue.
      context.documents.collection('planning-assignation-details-1n').delete(assignationId);
      return context.now;
    },
  },
});
