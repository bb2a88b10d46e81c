/*
 * Describes each change to dummies twice: expected gives the local result at once, and mutate
 * sends the same change to the back end. Both start from one payload, and the request's id goes
 * along with each change.
 */
import { FileUploadHelper } from '../../files/fileUploadHelper';
import type { ModernFile } from '../../files/modernFile';
import {
  CreateOneOperationBuilder,
  DeleteOneOperationBuilder,
  EditOneOperationBuilder,
  EditOperationBuilder,
} from '../../offline/builders';
import { uuid } from '../../runtime/device';
import { createLocalAttachmentFromModernFile } from '../modularFolder/attachments';
import { DummyApi } from './api';
import type { OfflineDummy } from './types';

/**
 * The payload refers to no existing dummy, so replaceId has nothing to rewrite. The expected dummy
 * carries its provisional id as optimisticId too, while mutate resolves to the id from the back
 * end.
 */
export const createOperation = CreateOneOperationBuilder.create<OfflineDummy>()
  .payload<{ name: string }>({ replaceId() {} })
  .expected(({ id, name }) => ({ id, name, optimisticId: id, files: [], updatedAt: new Date() }))
  .mutate(async ({ name }, { id: requestId }) => (await DummyApi.create({ requestId, name })).id);

export const renameOperation = EditOneOperationBuilder.create<OfflineDummy>()
  .payload<{ id: string; name: string }>()
  .expected((dummy, { name }) => {
    dummy.name = name;
  })
  .mutate(({ id, name }, { id: requestId }) => DummyApi.rename({ requestId, id, name }));

export const deleteOperation = DeleteOneOperationBuilder.create()
  .payload()
  .mutate(({ id }, { id: requestId }) => DummyApi.delete({ requestId, id }));

/**
 * The local attachments are made in augment, so expected merely appends ready ones, and their ids
 * and dates are not made anew there.
 */
export const uploadAndAttachFilesOperation = EditOneOperationBuilder.create<OfflineDummy>()
  .payload<{ id: string; files: readonly ModernFile[]; currentUserId: string }>()
  .augment(({ files, currentUserId }) => ({
    attachments: files.flatMap((file) => {
      // A file that yields no local attachment adds an empty array, which flatMap drops. It is
      // still uploaded, since mutate works from files.
      const attachment = createLocalAttachmentFromModernFile(file);
      const id = `local-attachment-${uuid()}`;
      return attachment ? [{ ...attachment, id, createdAt: new Date(), senderUserId: currentUserId }] : [];
    }),
  }))
  .expected((dummy, { attachments }) => {
    dummy.files = [...dummy.files, ...attachments];
  })
  .mutate(({ id: dummyId, files }, { id: requestId }, once) =>
    FileUploadHelper.uploadThreeSteps(files, {
      once,
      createUploadPaths: () =>
        DummyApi.createDummyFileUploadPath({ dummyId, attachments: files.map(({ filename }) => ({ filename })) }),
      onceUploaded: (uploaded) =>
        DummyApi.attachFileDummy({
          requestId,
          dummyId,
          attachments: uploaded.map(({ file: { filename }, storagePath }) => ({ filename, storagePath })),
        }),
    }),
  );

/**
 * The ids are the keys of names, so gatherIds reads them there and replaceId has to move an entry
 * to another key.
 */
export const renameManyOperation = EditOperationBuilder.create<OfflineDummy>()
  .payload<{ names: Record<string, string> }>({
    gatherIds: ({ names }) => Object.keys(names),
    replaceId({ names }, oldId, newId) {
      // With { tmp: 'Roof' }, replacing tmp by 42 leaves { 42: 'Roof' }. The check is for
      // undefined, so an empty name moves too.
      const name = names[oldId];
      if (name === undefined) return;
      delete names[oldId];
      names[newId] = name;
    },
  })
  .expected((dummies, { names }) => {
    for (const [id, name] of Object.entries(names)) {
      // A dummy that is not in the store is passed over, and the others are still renamed.
      const dummy = dummies[id];
      if (dummy) dummy.name = name;
    }
  })
  .mutate(({ names }, { id: requestId }) =>
    DummyApi.renameMany({ requestId, names: Object.entries(names).map(([id, name]) => ({ id, name })) }),
  )
  .acknowledgeOn((dummies, { names }, { updatedAt }) =>
    Object.keys(names).some((id) => (dummies[id]?.updatedAt ?? 0) >= updatedAt),
  );
