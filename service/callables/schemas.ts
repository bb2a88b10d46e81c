/*
 * Answers calls that decide which schemas a room offers, how visible a schema is by default and in
 * what order schemas stand. Each call pairs a zod payload with a `run` that goes through
 * `changeSchema` or `changeOffer`. Both helpers look up the pool first, check the caller's rights
 * in it, and then write, stamping the document with `context.now`.
 */
import type { RawSchema, Stored } from 'shared/core/backend/raw';
import { z } from 'zod';
import { idOf } from '../documents/typedDocuments';
import { notFound, Refusal } from '../http/refusal';
import { documentId, listOf } from './payloads';
import { requireGranted, requireRoom } from './rights';
import { serve } from './serve';
import type { CallContext } from './types';

const schemaId = documentId;

function changeSchema(
  context: CallContext,
  id: string,
  change: (schema: Stored<RawSchema>) => Partial<Stored<RawSchema>>,
) {
  const schemas = context.documents.collection('schemas-projection-48');
  const schema = schemas.get(id)?.fields;
  if (!schema) throw notFound('Schema');
  // The pool is taken from the stored schema and not from the payload, so the right is checked
  // where the schema belongs, before `change` runs.
  requireGranted(context, schema.poolId, 'Schema.edit');
  schemas.update(id, { ...change(schema), updatedAt: context.now });
}

/** Changes which schemas a room offers. One that has said nothing of it yet offered all of its pool. */
function changeOffer(context: CallContext, roomId: string, id: string, isOffered: boolean) {
  const { poolId } = requireRoom(context, roomId);
  requireGranted(context, poolId, 'Room.edit', 'Schema.view');
  const { collection } = context.documents;
  // Schemas of other collections are left out here, so asking for one of them ends in the same 404
  // as an unknown id.
  const schemas = collection('schemas-projection-48').find({ equal: { poolId, collection: 'folder' } });
  const existing = schemas.map(idOf);
  if (!existing.includes(id)) throw notFound('Schema');
  const offers = collection('roomSchemaVisibilities-projection-41');
  // With `a` and `b` in the pool and no whitelist stored, hiding `a` stores `['b']`, and showing
  // it again stores `['b', 'a']`. Taking the id out first keeps it from being listed twice when it
  // is already shown.
  const others = (offers.get(roomId)?.fields.whitelist ?? existing).filter((schemaId) => schemaId !== id);
  offers.set(roomId, { whitelist: isOffered ? [...others, id] : others, updatedAt: context.now });
  return { updatedAt: context.now };
}

export const schemaCallables = serve<
  'hideSchemaForRoom' | 'reorderSchema' | 'setSchemaDefaultVisibility' | 'showSchemaForRoom'
>({
  showSchemaForRoom: {
    payload: z.object({ roomId: documentId, schemaId }),
    run: (context, { roomId, schemaId }) => changeOffer(context, roomId, schemaId, true),
  },

  hideSchemaForRoom: {
    payload: z.object({ roomId: documentId, schemaId }),
    run: (context, { roomId, schemaId }) => changeOffer(context, roomId, schemaId, false),
  },

  setSchemaDefaultVisibility: {
    payload: z.object({ schemaId, defaultVisibility: z.enum(['visible', 'hidden']) }),
    run(context, { schemaId, defaultVisibility }) {
      changeSchema(context, schemaId, ({ collection }) => {
        // Throwing inside the change stops `changeSchema` before its update, so the schema stays
        // as it was.
        if (collection !== 'folder') throw new Refusal(400, 'NoFolderSchema');
        return { defaultVisibility };
      });
      return { updatedAt: context.now };
    },
  },

  reorderSchema: {
    payload: listOf(z.object({ schemaId, index: z.int().min(0) })),
    run(context, places) {
      // Rooms' schemas have no place among the others.
      for (const { schemaId, index } of places) {
        // An empty change still needs the right to edit and still renews `updatedAt`.
        changeSchema(context, schemaId, ({ collection }) => (collection === 'folder' ? { index } : {}));
      }
    },
  },
});
