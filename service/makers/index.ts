import type { TypedDocuments } from '../documents/typedDocuments';
import { directoryMakers } from './directories';
import { messageMakers } from './messages';
import { peopleMakers } from './people';
import { planningMakers } from './planning';
import { recordMakers } from './records';
import { roomMakers } from './rooms';
import { createWorkshop } from './workshop';

export type { MessageInput } from './messages';
export * from './schemaElements';
export type { Made } from './workshop';

export type Makers = ReturnType<typeof createMakers>;

/**
 * Each maker writes one complete thing with all that the back end would store beside it, and answers it with its id.
 * What isn't given is counted ("room-1", "room-2") and made a second after the last, so two runs write the same.
 */
export function createMakers(documents: TypedDocuments, { startAt = new Date('2026-03-02T08:00:00Z') } = {}) {
  const workshop = createWorkshop(documents, startAt);
  return {
    ...peopleMakers(workshop),
    ...roomMakers(workshop),
    ...messageMakers(workshop),
    ...recordMakers(workshop),
    ...directoryMakers(workshop),
    ...planningMakers(workshop),
  };
}
