/*
 * Translates actions on task templates into actions on schema templates, so that no state of its
 * own is needed. Creating one looks up the current pool and its checkbox schema, and adding a task
 * reads the template being edited. The other edits need nothing from the store and are passed on
 * directly.
 */
import { put, select, takeEvery } from 'typed-redux-saga';
import type { SchemaTemplateModifier } from '../../domain/record/templates';
import { selectCurrentPool } from '../pool/selectors';
import { selectCheckboxSchema } from '../schema/selectors';
import { createSchemaTemplate, editSchemaTemplate, editSchemaTemplateModifier } from '../schemaTemplate/actions';
import { selectEditedSchemaTemplate } from '../schemaTemplate/selectors';
import { createTaskTemplate, editTaskTemplate, editTaskTemplateAddNewTask, editTaskTemplateTaskName } from './actions';

const toModifier = (taskName: string): SchemaTemplateModifier => ({
  title: { columnType: 'shortText', value: taskName },
});

function* createTaskTemplateSaga({ payload: { name } }: ReturnType<typeof createTaskTemplate>) {
  try {
    const pool = yield* select(selectCurrentPool);
    // Thrown to reach the catch below: nothing is created, and the watcher lives on.
    if (!pool) throw new Error('Not current pool');
    const schema = yield* select(selectCheckboxSchema(pool.id));
    if (!schema) throw new Error('Did not find checkbox schema of pool');
    yield* put(createSchemaTemplate({ name, schemaId: schema.id, poolId: pool.id }));
  } catch (error) {
    console.error('Cannot create a task template', error);
  }
}

function* addNewTaskSaga() {
  const template = yield* select(selectEditedSchemaTemplate);
  // The action takes the whole list, so the present tasks are repeated before the new one: two
  // tasks become three, the last with an empty title.
  if (template) yield* put(editSchemaTemplate({ modifiers: [...template.modifiers, toModifier('')] }));
}

/** Task lists as the schema templates that they are: each task a record of the pool's checkbox schema with only a title. */
export function* taskTemplateSaga() {
  yield* takeEvery(createTaskTemplate, createTaskTemplateSaga);
  // The put of typed-redux-saga returns a generator, which takeEvery runs as the worker. Without
  // task names the modifiers stay undefined, which differs from an empty list.
  yield* takeEvery(editTaskTemplate, ({ payload: { taskNames, name } }) =>
    put(editSchemaTemplate({ name, modifiers: taskNames?.map(toModifier) })),
  );
  yield* takeEvery(editTaskTemplateTaskName, ({ payload: { taskName, index } }) =>
    put(editSchemaTemplateModifier({ index, modifier: toModifier(taskName) })),
  );
  yield* takeEvery(editTaskTemplateAddNewTask, addNewTaskSaga);
}
