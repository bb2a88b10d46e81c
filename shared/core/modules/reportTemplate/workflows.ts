/*
 * Follows the report templates of the current pool and saves the files of new and existing ones.
 * Received templates go through the optimistic bundle's `ReportTemplateDelaySnapshot` on their way
 * to the state. Both file requests share `saveTemplateFileSaga` and hand it the call that confirms
 * the file and the actions that report the outcome.
 */
import type { Action } from '@reduxjs/toolkit';
import { call, put, select, spawn, takeEvery, takeLatest } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import type { ReportTemplate } from '../../domain/schema/reportTemplate';
import { fileUpload } from '../../files/fileUpload';
import type { DeviceFile } from '../../files/modernFile';
import { i18n } from '../../localisation';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError, showSuccess } from '../alert/actions';
import { followCurrentPool } from '../pool/followCurrentPool';
import { follow } from '../user/follow';
import { ReportTemplateActions, ReportTemplateStateActions } from './actions';
import { ReportTemplateDelaySnapshot, ReportTemplateOptimisticSaga } from './optimisticBundle';
import { selectTemplate } from './selectors';

function* subscribeToReportTemplatesSaga() {
  yield* takeCountedDeep(
    ReportTemplateActions.subscribe,
    ReportTemplateActions.unsubscribe,
    (_, { payload: { poolId } }) =>
      follow<ReportTemplate[]>(
        (deliver) => Firestore.subscribeToTemplates(poolId, deliver),
        (data) => ReportTemplateDelaySnapshot(ReportTemplateStateActions.set, { data }),
      ),
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.poolId,
  );
  // Comes after the listener above, which has to be in place when the subscribe and unsubscribe
  // actions given here are dispatched.
  yield* followCurrentPool(ReportTemplateActions);
}

type TemplateFile = {
  poolId: string;
  file: DeviceFile;
  /** Tells the back end what the stored file is for. */
  confirm(storagePath: string): ReturnType<typeof Api.addReportTemplate>;
  succeed(): Action;
  fail(error: unknown): Action;
};

/** The template itself arrives through the subscription. */
function* saveTemplateFileSaga({ poolId, file, confirm, succeed, fail }: TemplateFile) {
  // The order matters: the first call yields the place to store the file, the upload fills it, and
  // only then may the back end be told to use `storagePath`.
  try {
    const target = yield* call(Api.generateReportTemplateUploadPath, { poolId, filename: file.filename });
    yield* call(fileUpload.upload, { file, ...target });
    const { success, unknownTags } = yield* call(confirm, target.storagePath);
    // A refusal arrives as an ordinary answer. Throwing sends it down the same path as a failed
    // call. The tags ['size', 'kind'] go into the message as 'size, kind'; without tags the
    // message is empty.
    if (!success) {
      const tags = unknownTags?.join(', ');
      throw new Error(tags === undefined ? '' : i18n.t('templateAddFailureUnknownTags', { unknownTags: tags }));
    }
  } catch (error) {
    console.error('Cannot save the file of a report template', error);
    yield* put(showError({ title: i18n.t('templateAddFailure') }));
    yield* put(fail(error));
    // Keeps the success alert and action below from following a failure.
    return;
  }
  yield* put(showSuccess({ title: i18n.t('templateAddSuccess') }));
  yield* put(succeed());
}

/**
 * Takes the file out of the payload, so that the confirmation sends the template's pool, schema,
 * name and `forceAdd` with the path of the stored file.
 */
function* addReportTemplateSaga({
  payload: { file, ...template },
  meta,
}: ReturnType<typeof ReportTemplateActions.addReportTemplate>) {
  yield* saveTemplateFileSaga({
    poolId: template.poolId,
    file,
    confirm: (storagePath) => Api.addReportTemplate({ ...template, storagePath }),
    succeed: () => ReportTemplateActions.addReportTemplateSuccess(meta),
    fail: (error) => ReportTemplateActions.addReportTemplateFailure(error, meta),
  });
}

function* editReportTemplateFileSaga({
  payload: { file, ...edition },
  meta,
}: ReturnType<typeof ReportTemplateActions.editReportTemplateFile>) {
  // The request has just the template's id, while the upload path is asked for by pool, so the
  // pool comes from the received template.
  const template = yield* select(selectTemplate(edition.reportTemplateId));
  if (!template) return;
  yield* saveTemplateFileSaga({
    poolId: template.poolId,
    file,
    confirm: (storagePath) => Api.editCustomReportTemplateFile({ ...edition, storagePath }),
    succeed: () => ReportTemplateActions.editReportTemplateFileSuccess(meta),
    fail: (error) => ReportTemplateActions.editReportTemplateFileFailure(error, meta),
  });
}

export function* reportTemplateSagas() {
  // Spawned sagas are detached: an error that ends one of them stops neither the other nor the
  // listeners below.
  yield* spawn(subscribeToReportTemplatesSaga);
  yield* spawn(ReportTemplateOptimisticSaga);
  // Additions run side by side, as each makes a template of its own.
  yield* takeEvery(ReportTemplateActions.addReportTemplate, addReportTemplateSaga);
  // A later replacement cancels the one under way, so of two files picked in quick succession the
  // second goes through.
  yield* takeLatest(ReportTemplateActions.editReportTemplateFile, editReportTemplateFileSaga);
}
