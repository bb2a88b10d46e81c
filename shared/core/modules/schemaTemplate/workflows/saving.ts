/*
 * Sends saved, rendered and deleted templates to the back end. The reducers have already handled
 * the action when these workflows start, so they read what to send from the store. Failures end in
 * an alert.
 */
import { call, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { untilAnswered } from '../../../backend/untilAnswered';
import type { SchemaTemplateModifier } from '../../../domain/record/templates';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import { i18n } from '../../../localisation';
import { showSuccess } from '../../alert/actions';
import type { applyRenderUpdatesToSchemaTemplate, deleteSchemaTemplate } from '../actions';
import { selectEditedSchemaTemplate, selectSchemaTemplate } from '../selectors';
import { sayThatItFailed } from './failures';

/** An editor's last lines are often empty. */
const hasTitle = (modifier: SchemaTemplateModifier) => Boolean(modifier[ZSchemaRemarkableColumns.TITLE]?.value);

/**
 * Fields that are left out aren't sent, as with the name after a render.
 */
type Edition = Parameters<typeof Api.editSchemaTemplate>[0];

function* saveEditionSaga(edition: Edition) {
  // Errors are caught here because one that escaped would end the watchers that started this
  // workflow.
  try {
    yield* call(() => untilAnswered(() => Api.editSchemaTemplate(edition)));
    yield* put(showSuccess({ title: i18n.t('editSchemaTemplateSuccess') }));
  } catch (error) {
    yield* sayThatItFailed('edit', error);
  }
}

/** A new template arrives through the subscription. */
export function* saveEditSchemaTemplateSaga() {
  const template = yield* select(selectEditedSchemaTemplate);
  if (!template) return;
  const { id, schemaId, name, modifiers } = template;
  // The id tells an existing template from a new one. The existing one keeps its empty lines, the
  // new one is sent without them.
  if (id) {
    yield* saveEditionSaga({ id, name, modifiers });
    return;
  }
  try {
    yield* call(Api.addSchemaTemplate, { schemaId, name, modifiers: modifiers.filter(hasTitle) });
  } catch (error) {
    yield* sayThatItFailed('add', error);
  }
}

/** The store has the rendered values in the template by now. */
export function* saveRenderUpdatesSaga({
  payload: { schemaTemplateId },
}: ReturnType<typeof applyRenderUpdatesToSchemaTemplate>) {
  const template = yield* select(selectSchemaTemplate(schemaTemplateId));
  // Lines whose rendered title is empty are not sent.
  if (template) yield* saveEditionSaga({ id: template.id, modifiers: template.modifiers.filter(hasTitle) });
}

export function* deleteSchemaTemplateSaga({ payload: { schemaTemplateId } }: ReturnType<typeof deleteSchemaTemplate>) {
  try {
    // The template has left the store by now, so the id comes from the action.
    yield* call(() => untilAnswered(() => Api.deleteSchemaTemplate({ id: schemaTemplateId })));
  } catch (error) {
    yield* sayThatItFailed('delete', error);
  }
}
