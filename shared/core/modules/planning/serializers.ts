/*
 * Turns raw planning documents from the backend into the domain's types, parsing their dates on
 * the way. Fields are named one by one, so one that is added to a type has to be added here too
 * before its value gets through. Planning rooms are put together from the columns of a room's
 * record.
 */
import type { RawAssignationDetails, RawPlanningResource, RawRoom } from '../../backend/raw';
import { ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import { parseDate } from '../../runtime/helpers';
import {
  type AssignationDetails,
  type PlanningResource,
  type PlanningRoom,
  resourceIcons,
  type Timespan,
} from './types';

/** Nothing for a kind that this version doesn't know. */
export function deserializeResource(document: RawPlanningResource): PlanningResource | undefined {
  const { id, name, enabled, archived } = document;
  const resource = { id, name, enabled, archived, updatedAt: parseDate(document.updatedAt) };
  switch (document.type) {
    case 'named': {
      // An icon that isn't in `resourceIcons` becomes 'person': 'crane' gives a person, while
      // 'truck' stays a truck.
      const icon = resourceIcons.find((known) => known === document.icon) ?? 'person';
      return { ...resource, type: 'named', icon, createdAt: parseDate(document.createdAt) };
    }
    case 'user':
      return { ...resource, type: 'user', userId: document.userId };
    default:
      return undefined;
  }
}

export const AssignationDetailsSerializer = {
  deserializeTimespan: ({ start, end }: RawAssignationDetails['timespan']): Timespan => ({
    start: parseDate(start),
    end: parseDate(end),
  }),

  deserializeAssignationDetails: (document: RawAssignationDetails): AssignationDetails => ({
    id: document.id,
    updatedAt: parseDate(document.updatedAt),
    activityId: document.activityId,
    activityName: document.activityName,
    emoji: document.emoji,
    color: document.color,
    resourceId: document.resourceId,
    timespan: AssignationDetailsSerializer.deserializeTimespan(document.timespan),
    roomId: document.roomId,
    hasAccessToRoom: document.hasAccessToRoom,
    geolocation: document.geolocation,
  }),

  firestoreRoomToPlanningRoom(roomId: string, { emoji, poolId, record }: RawRoom): PlanningRoom {
    // The record may lack this column or hold something other than text in it, and the name is
    // then empty.
    const title = record.properties[ZSchemaRemarkableColumns.ROOM_TITLE]?.value;
    // Taken as a whole column, since its `columnType` decides below whether the value may pass as
    // a geolocation.
    const place = record.properties[ZSchemaRemarkableColumns.ROOM_GEOLOCATION];
    return {
      id: roomId,
      poolId,
      emoji,
      name: typeof title === 'string' ? title : '',
      geolocation: (place?.columnType === 'geolocation' && place.value) || undefined,
    };
  },
};
