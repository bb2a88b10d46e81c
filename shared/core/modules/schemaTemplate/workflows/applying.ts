import { call, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { HttpError } from '../../../backend/errors';
import { toRawProperties } from '../../../backend/normalisers/records';
import { untilAnswered } from '../../../backend/untilAnswered';
import { uuid } from '../../../runtime/device';
import { type applySchemaTemplates, type requestSchemaTemplateRender, setSchemaTemplateRender } from '../actions';
import { selectSchemaTemplate } from '../selectors';
import { sayThatItFailed } from './failures';

function* renderSaga(schemaTemplateId: string) {
  const rendered = yield* call(Api.renderSchemaTemplate, { id: schemaTemplateId });
  yield* put(setSchemaTemplateRender({ schemaTemplateId, rendered }));
  return rendered;
}

export function* requestSchemaTemplateRenderSaga({
  payload: { schemaTemplateId },
}: ReturnType<typeof requestSchemaTemplateRender>) {
  const template = yield* select(selectSchemaTemplate(schemaTemplateId));
  if (!template || template.rendered) return;
  try {
    yield* renderSaga(schemaTemplateId);
  } catch (error) {
    yield* sayThatItFailed('render', error, (error as Error).message);
  }
}

/** A request that is made again after a lost answer keeps its id, so that nothing is created twice. */
async function createRecords(records: Parameters<typeof Api.addModularFolders>[0]): Promise<void> {
  try {
    await untilAnswered(() => Api.addModularFolders(records));
  } catch (error) {
    if (!HttpError.isRequestAlreadyMade(error)) throw error;
  }
}

function* applySaga(schemaTemplateId: string, roomId: string) {
  const template = yield* select(selectSchemaTemplate(schemaTemplateId));
  if (!template) throw new Error(`No template ${schemaTemplateId}`);
  const rendered = template.rendered ?? (yield* renderSaga(schemaTemplateId));
  yield* call(createRecords, {
    requestId: uuid(),
    roomId,
    schemaId: template.schemaId,
    folders: rendered.map(({ properties }) => toRawProperties(properties)),
  });
}

/** One after the other, whatever becomes of those before. Their records reach the store as the room's. */
export function* applySchemaTemplatesSaga({
  payload: { schemaTemplateIds, roomId },
}: ReturnType<typeof applySchemaTemplates>) {
  for (const schemaTemplateId of schemaTemplateIds) {
    try {
      yield* applySaga(schemaTemplateId, roomId);
    } catch (error) {
      yield* sayThatItFailed('apply', error);
    }
    // The next time, the values may be others, such as the day's date.
    yield* put(setSchemaTemplateRender({ schemaTemplateId }));
  }
}
