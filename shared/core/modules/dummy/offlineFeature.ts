import { DeclareOfflineFeature } from '../../offline/declareOfflineFeature';
import { taskManagerUtils } from '../../offline/taskManagers';
import { createOperation, deleteOperation, renameManyOperation, renameOperation } from './operations';

export const DummyOfflineFeature = DeclareOfflineFeature('Dummy')(
  {
    create: createOperation,
    rename: renameOperation,
    delete: deleteOperation,
    renameMany: renameManyOperation,
  },
  taskManagerUtils.create('MyAggregate'),
);
