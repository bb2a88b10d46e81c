import { DeclareOfflineFeature } from '../../offline/declareOfflineFeature';
import { taskManagerUtils } from '../../offline/taskManagers';
import { setDefaultVisibilityOperation } from './operations';

export const SchemaOfflineFeature = DeclareOfflineFeature('Schema')(
  { setDefaultVisibility: setDefaultVisibilityOperation },
  taskManagerUtils.create('Schema'),
);
