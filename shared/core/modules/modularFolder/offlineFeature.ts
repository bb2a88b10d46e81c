/*
 * Gathers the operations on records under one feature and gives them a common task manager. The
 * bundle turns the feature into actions and selectors, while offlineBundle.ts hangs its handler
 * for skipped tasks on the same manager.
 */
import { DeclareOfflineFeature } from '../../offline/declareOfflineFeature';
import { taskManagerUtils } from '../../offline/taskManagers';
import {
  addAttachmentFromMessageOperation,
  addAttachmentOperation,
  deleteAttachmentOperation,
  updateAttachmentGeolocationOperation,
} from './operations/attachments';
import { autonumberTitlesOperation } from './operations/autonumberTitles';
import { createOperation } from './operations/create';
import { deleteOperation } from './operations/delete';
import { duplicateOperation } from './operations/duplicate';
import { editOperation } from './operations/edit';
import { reorderOperation } from './operations/reorder';
import { addSignatureOperation } from './operations/signature';

/**
 * A key here is the name that callers and the queue use: addAttachment is dispatched as an action
 * of that name and stands in the queue under it. Renaming a key changes both.
 */
export const ModularFolderOfflineFeature = DeclareOfflineFeature('ModularFolder')(
  {
    create: createOperation,
    edit: editOperation,
    autonumberTitles: autonumberTitlesOperation,
    delete: deleteOperation,
    deleteAttachment: deleteAttachmentOperation,
    duplicate: duplicateOperation,
    updateAttachmentGeolocation: updateAttachmentGeolocationOperation,
    addAttachment: addAttachmentOperation,
    addAttachmentFromMessage: addAttachmentFromMessageOperation,
    addSignature: addSignatureOperation,
    reorder: reorderOperation,
  },
  taskManagerUtils.create('ModularFolder'),
);
