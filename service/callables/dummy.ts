/*
 * Creates, renames and deletes documents of the `dummy` collection and attaches files to them.
 * Files take two calls: the first gives an upload target for each name, and after the client has
 * sent the contents there, the second takes the storage paths back, measures the files and adds
 * them to the document. Renaming and attaching answer the same `now` that they store as
 * `updatedAt`.
 */
import type { DummyCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import type { TypedDocuments } from '../documents/typedDocuments';
import { notFound } from '../http/refusal';
import { createAttachment, measureUploadedFiles } from './attachments';
import { documentId, filename, listOf, requestId, shortText, uploadedFile } from './payloads';
import { prepared, serve } from './serve';

/**
 * Named like the payload keys, so that the schemas can use the short form. Inside `run` the
 * parameters of the same names hide them.
 */
const id = documentId;
const name = shortText;

const dummiesOf = (documents: TypedDocuments) => documents.collection('dummy');
/**
 * Both file calls derive the folder from the document's id, which ties an upload to the document
 * it was made for.
 */
const uploadFolderOf = (dummyId: string) => `dummies/${dummyId}`;

/** The calls of the entity on which offline operations are tried out. */
export const dummyCallables = serve<keyof DummyCalls>({
  'dummy-createDummy': {
    payload: z.object({ requestId, name }),
    isOncePerRequestId: true,
    // A run makes a new id, so without the request id a repeated task would leave a second
    // document.
    run({ createId, documents, now }, { name }) {
      const id = createId();
      dummiesOf(documents).set(id, { name, files: [], updatedAt: now });
      return { id };
    },
  },

  'dummy-renameDummy': {
    payload: z.object({ requestId, id, name }),
    run({ documents, now }, { id, name }) {
      rename(documents, now, [{ id, name }]);
      return { updatedAt: now };
    },
  },

  'dummy-renameManyDummy': {
    payload: z.object({ requestId, names: listOf(z.object({ id, name })) }),
    run({ documents, now }, { names }) {
      rename(documents, now, names);
      return { updatedAt: now };
    },
  },

  'dummy-deleteDummy': {
    payload: z.object({ requestId, id }),
    /** Whoever deletes what is gone already has what they want, above all after a lost answer. */
    run: ({ documents }, { id }) => dummiesOf(documents).delete(id),
  },

  'dummy-createDummyFileUploadPath': {
    payload: z.object({ dummyId: id, attachments: listOf(z.object({ filename })) }),
    run({ documents, files }, { dummyId, attachments }) {
      if (!dummiesOf(documents).get(dummyId)) throw notFound('Dummy');
      // The targets come in the order of the attachments, and the client pairs the two by index.
      return attachments.map(({ filename }) => files.createUploadTarget(uploadFolderOf(dummyId), filename));
    },
  },

  'dummy-attachFileDummy': prepared({
    payload: z.object({ requestId, dummyId: id, attachments: listOf(uploadedFile) }),
    isOncePerRequestId: true,
    prepare: ({ files }, { dummyId, attachments }) => measureUploadedFiles(files, uploadFolderOf(dummyId), attachments),
    // `measured` is what `prepare` gave. The document is read here, after the measuring, so that
    // the list being extended is the one held when it is written.
    run(context, { dummyId }, measured) {
      const dummies = dummiesOf(context.documents);
      const dummy = dummies.get(dummyId);
      if (!dummy) throw notFound('Dummy');
      const added = measured.map((file) => createAttachment(context, file));
      // The list is replaced as a whole, so the files already there have to be repeated in front:
      // one stored file and two new ones give three, in that order.
      dummies.update(dummyId, { files: [...(dummy.fields.files ?? []), ...added], updatedAt: context.now });
      return { updatedAt: context.now };
    },
  }),
});

/**
 * Stops at the first unknown id, when earlier entries have already been updated. The callers count
 * on a thrown refusal undoing those writes. If an id comes twice, its last name stays.
 */
function rename(documents: TypedDocuments, updatedAt: Date, names: readonly { id: string; name: string }[]): void {
  const dummies = dummiesOf(documents);
  for (const { id, name } of names) {
    if (!dummies.get(id)) throw notFound('Dummy');
    dummies.update(id, { name, updatedAt });
  }
}
