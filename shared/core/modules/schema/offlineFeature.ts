/*
 * Gathers the operations on a schema into one offline feature with a task manager of its own. The
 * keys become the names of the action creators that the bundle gives out, so renaming renameColumn
 * here also changes Actions.renameColumn for its callers, and each creator takes the payload that
 * its operation declares.
 */
import { DeclareOfflineFeature } from '../../offline/declareOfflineFeature';
import { taskManagerUtils } from '../../offline/taskManagers';
import { editElementDescriptionOperation } from './elementDescription';
import * as Operations from './operations';

export const SchemaOfflineFeature = DeclareOfflineFeature('Schema')(
  {
    rename: Operations.renameOperation,
    renameColumn: Operations.renameColumnOperation,
    reorderElement: Operations.reorderElementOperation,
    editSection: Operations.editSectionOperation,
    editMetadata: Operations.editMetadataOperation,
    addSection: Operations.addSectionOperation,
    addColumn: Operations.addColumnOperation,
    editColumnDefinition: Operations.editColumnDefinitionOperation,
    deleteColumn: Operations.deleteColumnOperation,
    delete: Operations.deleteOperation,
    setHighlightedCheckbox: Operations.setHighlightedCheckboxOperation,
    editCondition: Operations.editConditionOperation,
    duplicateElement: Operations.duplicateElementOperation,
    setDefaultVisibility: Operations.setDefaultVisibilityOperation,
    editElementDescription: editElementDescriptionOperation,
  },
  taskManagerUtils.create('Schema'),
);
