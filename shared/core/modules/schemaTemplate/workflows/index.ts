/*
 * Ties the template actions to their workflows. While a pool is subscribed to, each delivery
 * replaces its list of templates in the store. The other actions each start a workflow of their
 * own, which runs after the reducers have handled the action and can therefore read their result.
 */
import { put, spawn, takeEvery } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { SchemaTemplate } from '../../../domain/record/templates';
import { takeCountedDeep } from '../../../runtime/sagaHelpers';
import { taskTemplateSaga } from '../../taskTemplate/workflows';
import { follow } from '../../user/follow';
import * as Actions from '../actions';
import { applyChosenTemplatesSaga, applySchemaTemplatesSaga, requestSchemaTemplateRenderSaga } from './applying';
import { deleteSchemaTemplateSaga, saveEditSchemaTemplateSaga, saveRenderUpdatesSaga } from './saving';

function* subscribeToSchemaTemplatesSaga() {
  yield* takeCountedDeep(
    Actions.SchemaTemplateActions.subscribe,
    Actions.SchemaTemplateActions.unsubscribe,
    (_, { payload: { poolId } }) =>
      follow<SchemaTemplate[]>(
        (deliver) => Firestore.subscribeToSchemaTemplates(poolId, deliver),
        (schemaTemplates) => put(Actions.updatePoolSchemaTemplates({ poolId, schemaTemplates })),
      ),
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.poolId,
  );
}

function* templateSaga() {
  // Spawned, so that an error in the subscription doesn't end the watchers below.
  yield* spawn(subscribeToSchemaTemplatesSaga);
  yield* takeEvery(Actions.saveEditSchemaTemplate, saveEditSchemaTemplateSaga);
  yield* takeEvery(Actions.deleteSchemaTemplate, deleteSchemaTemplateSaga);
  yield* takeEvery(Actions.requestSchemaTemplateRender, requestSchemaTemplateRenderSaga);
  // Ends by dispatching applyChosenTemplates, which the next watcher picks up.
  yield* takeEvery(Actions.applySchemaTemplates, applySchemaTemplatesSaga);
  yield* takeEvery(Actions.applyChosenTemplates, applyChosenTemplatesSaga);
  yield* takeEvery(Actions.applyRenderUpdatesToSchemaTemplate, saveRenderUpdatesSaga);
}

/**
 * Detached from each other: if one of the two fails, the other goes on.
 */
export function* schemaTemplateSaga() {
  yield* spawn(templateSaga);
  yield* spawn(taskTemplateSaga);
}
