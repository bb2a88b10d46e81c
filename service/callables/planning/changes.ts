/*
 * Reads and changes the planning's resources and assignations on behalf of its calls. The require
 * functions refuse an unknown id first and then a user without the right to manage roles in the
 * workspace that the document belongs to. The change functions stamp the update time and return
 * it, so that the caller can answer with the same time that was stored.
 */
import { type FieldsOf, idOf } from '../../documents/typedDocuments';
import { notFound, Refusal } from '../../http/refusal';
import { requireGranted } from '../rights';
import type { CallContext } from '../types';

const resourceCollection = 'planning-read-resource-1n';
const assignationCollection = 'planning-assignation-details-1n';

type Resource = FieldsOf<typeof resourceCollection>;
type Assignation = FieldsOf<typeof assignationCollection>;

/** Members and rooms go by names of their own, which aren't the planning's to change. */
const notNamed = () => new Refusal(409, 'NotNamed', 'It goes by the name of a member or a room');

/** With the member that it stands for, if it does. */
export function requireResource(context: CallContext, id: string): Resource & { userId?: string } {
  // The workspace comes from the stored document and not from the caller, so the right is checked
  // where the resource really belongs.
  const resource = context.documents.collection(resourceCollection).get(id)?.fields;
  if (!resource) throw notFound('Resource');
  requireGranted(context, resource.poolId, 'Members.roles');
  return resource;
}

/** Gives the update time, as all of these do. */
export function changeResource(context: CallContext, id: string, change: Partial<Resource>, only?: 'named'): Date {
  const { type } = requireResource(context, id);
  // With "named", a resource that stands for a member is refused. Without it, as for enabling,
  // either type can be changed.
  if (only && type !== only) throw notNamed();
  context.documents.collection(resourceCollection).update(id, { ...change, updatedAt: context.now });
  return context.now;
}

export function requireAssignation(context: CallContext, id: string): Assignation {
  const assignation = context.documents.collection(assignationCollection).get(id)?.fields;
  if (!assignation) throw notFound('Assignation');
  requireGranted(context, assignation.poolId, 'Members.roles');
  return assignation;
}

/**
 * Checks no rights itself: call requireAssignation first, or check the workspace as changeActivity
 * does.
 */
export function changeAssignation(context: CallContext, id: string, change: Partial<Assignation>): Date {
  context.documents.collection(assignationCollection).update(id, { ...change, updatedAt: context.now });
  return context.now;
}

/** Changes it wherever it is planned. */
export function changeActivity(
  context: CallContext,
  activityId: string,
  change: Partial<Assignation>,
  only?: 'named',
): Date {
  // An activity has no document of its own. It exists as the assignations that share its id, so
  // finding none means that it is unknown.
  const assignations = context.documents.collection(assignationCollection).find({ equal: { activityId } });
  if (assignations.length === 0) throw notFound('Activity');
  for (const assignation of assignations) {
    requireGranted(context, assignation.fields.poolId, 'Members.roles');
    // An assignation with a room takes its name from there, so only activities without one pass.
    if (only && assignation.fields.roomId) throw notNamed();
    changeAssignation(context, idOf(assignation), change);
  }
  return context.now;
}
