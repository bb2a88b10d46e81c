/*
 * Joins the dummy operations and a task manager into one offline feature, from which the bundle is
 * created. The keys name the operations, whatever their constants are called.
 */
import { DeclareOfflineFeature } from '../../offline/declareOfflineFeature';
import { taskManagerUtils } from '../../offline/taskManagers';
import {
  createOperation,
  deleteOperation,
  renameManyOperation,
  renameOperation,
  uploadAndAttachFilesOperation,
} from './operations';

export const DummyOfflineFeature = DeclareOfflineFeature('Dummy')(
  {
    create: createOperation,
    rename: renameOperation,
    delete: deleteOperation,
    uploadAndAttachFiles: uploadAndAttachFilesOperation,
    renameMany: renameManyOperation,
  },
  taskManagerUtils.create('MyAggregate'),
);
