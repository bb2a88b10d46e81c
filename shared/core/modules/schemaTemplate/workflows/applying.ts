import { call, put, race, select, take } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { HttpError } from '../../../backend/errors';
import { toRawProperties } from '../../../backend/normalisers/records';
import { untilReached } from '../../../backend/untilReached';
import { uuid } from '../../../runtime/device';
import { MemoryStateActions } from '../../memory/actions';
import type { ChosenTemplate } from '../../memory/types';
import { UserActions } from '../../user/actions';
import { selectCurrentUserId } from '../../user/selectors';
import {
  applyChosenTemplates,
  type applySchemaTemplates,
  type requestSchemaTemplateRender,
  setSchemaTemplateRender,
} from '../actions';
import { selectSchemaTemplate } from '../selectors';
import { sayThatItFailed } from './failures';

const requestRender = (id: string) => Api.renderSchemaTemplate({ id });

function* renderSaga(schemaTemplateId: string, request = requestRender) {
  const rendered = yield* call(request, schemaTemplateId);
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

/** Whoever has chosen a new room's checklists has moved on when the network goes: they come once it's back. */
const renderOnceReached = (id: string) => untilReached(() => requestRender(id));

/** A request that is made again after a lost answer keeps its id, so that nothing is created twice. */
async function createRecords(records: Parameters<typeof Api.addModularFolders>[0]): Promise<void> {
  try {
    await untilReached(() => Api.addModularFolders(records));
  } catch (error) {
    if (!HttpError.isRequestAlreadyMade(error)) throw error;
  }
}

function* applySaga({ requestId, roomId, schemaId, schemaTemplateId }: ChosenTemplate) {
  const template = yield* select(selectSchemaTemplate(schemaTemplateId));
  const rendered = template?.rendered ?? (yield* renderSaga(schemaTemplateId, renderOnceReached));
  yield* call(createRecords, {
    requestId,
    roomId,
    schemaId,
    folders: rendered.map(({ properties }) => toRawProperties(properties)),
  });
}

/** One after the other, whatever becomes of those before. Their records reach the store as the room's. */
function* applyAllSaga(userId: string, templates: readonly ChosenTemplate[]) {
  for (const template of templates) {
    const { requestId, schemaTemplateId } = template;
    try {
      yield* applySaga(template);
    } catch (error) {
      yield* sayThatItFailed('apply', error);
    }
    yield* put(MemoryStateActions.forgetTemplate({ userId, requestId }));
    // The next time, the values may be others, such as the day's date.
    yield* put(setSchemaTemplateRender({ schemaTemplateId }));
  }
}

export function* applyChosenTemplatesSaga({ payload: { templates } }: ReturnType<typeof applyChosenTemplates>) {
  const userId = yield* select(selectCurrentUserId);
  if (userId === undefined) return;
  // The next user has chosen none.
  yield* race([call(applyAllSaga, userId, templates), take(UserActions.userDisconnectedFromFirebase)]);
}

export function* applySchemaTemplatesSaga({
  payload: { schemaTemplateIds, roomId },
}: ReturnType<typeof applySchemaTemplates>) {
  const userId = yield* select(selectCurrentUserId);
  if (userId === undefined) return;
  const templates: ChosenTemplate[] = [];
  for (const schemaTemplateId of schemaTemplateIds) {
    const template = yield* select(selectSchemaTemplate(schemaTemplateId));
    if (template) templates.push({ requestId: uuid(), roomId, schemaId: template.schemaId, schemaTemplateId });
    else yield* sayThatItFailed('apply', new Error(`No template ${schemaTemplateId}`));
  }
  // The app may end before there is a network.
  yield* put(MemoryStateActions.keepTemplates({ userId, templates }));
  yield* put(applyChosenTemplates({ templates }));
}
