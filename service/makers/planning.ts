/*
 * Writes the two kinds of planning documents: resources that can be planned, and the work assigned
 * to them. Both makers store the id inside the document as well and return the object they wrote.
 * An assignation doesn't check that its resource exists.
 */
import { colors } from './schemaElements';
import type { Made, Workshop } from './workshop';

type Resource = Made<'planning-read-resource-1n'>;
type Assignation = Made<'planning-assignation-details-1n'>;

export function planningMakers({ documents, createId, now }: Workshop) {
  return {
    /** A member who can be planned, or something with a name when that is the type given. */
    makeResource({ id = createId('resource'), ...given }: Partial<Resource> & { poolId: string }): Resource {
      const updatedAt = now();
      // A named resource gets an icon and no userId; otherwise it stands for a person, "user-1"
      // unless another is given.
      const kind =
        given.type === 'named' ? { icon: 'person', createdAt: updatedAt } : { type: 'user', userId: 'user-1' };
      const resource = { id, name: 'Sam', enabled: true, archived: false, updatedAt, ...kind, ...given } as Resource;
      documents.collection('planning-read-resource-1n').set(id, resource);
      return resource;
    },

    /** Eight hours of work, beginning now. */
    makeAssignation({
      id = createId('assignation'),
      ...given
    }: Partial<Assignation> & Pick<Assignation, 'poolId' | 'resourceId'>): Assignation {
      // Taken once, so that the date of the update equals the start of the work. A timespan that
      // is given replaces both ends together.
      const start = now();
      const assignation = {
        id,
        userId: 'user-1',
        activityId: id,
        activityName: `Work ${id}`,
        emoji: '🧱',
        color: colors.yellow,
        timespan: { start, end: new Date(start.getTime() + 8 * 3_600_000) },
        hasAccessToRoom: given.roomId !== undefined,
        updatedAt: start,
        ...given,
      };
      documents.collection('planning-assignation-details-1n').set(id, assignation);
      return assignation;
    },
  };
}
