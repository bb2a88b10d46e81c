import { createAction } from '@reduxjs/toolkit';

/** A task template is a schema template: saved, applied and deleted as such. */
export const createTaskTemplate = createAction<{ name: string }>('@taskTemplate/CREATE_TASK_TEMPLATE');
export const editTaskTemplate = createAction<{ taskNames?: readonly string[]; name?: string }>(
  '@taskTemplate/EDIT_TASK_TEMPLATE',
);
export const editTaskTemplateTaskName = createAction<{ taskName: string; index: number }>(
  '@taskTemplate/EDIT_TASK_TEMPLATE_TASK_NAME',
);
export const editTaskTemplateAddNewTask = createAction('@taskTemplate/EDIT_ADD_NEW_TASK');
