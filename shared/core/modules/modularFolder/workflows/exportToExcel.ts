/*
 * Has the back end make a spreadsheet of one schema's filtered records, downloads it and reports
 * the outcome to the user and, with the request's `meta`, to the store. Request and download share
 * one `try`, so either failure gives the same message.
 */
import { call, put } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { fileSaver } from '../../../files/fileSaver';
import { i18n } from '../../../localisation';
import { showError, showSuccess } from '../../alert/actions';
import { type ModularFolderActions, ModularFolderStateActions } from '../actions';

export function* exportModularFolderToExcelSaga({
  payload: { schema, filterList },
  meta,
}: ReturnType<typeof ModularFolderActions.exportToExcel>) {
  try {
    const { downloadUrl, filename } = yield* call(Api.exportXlsFromModularFolders, {
      schemaId: schema.id,
      filters: filterList,
    });
    // The pair passes `fileSaver` along as `this`.
    yield* call([fileSaver, fileSaver.download], downloadUrl, filename);
  } catch (error) {
    console.error('Cannot export records', error);
    yield* put(showError({ title: i18n.t('couldNotDownloadFile') }));
    yield* put(ModularFolderStateActions.exportToExcelFailure(error, meta));
    // Without this the success message would follow the failure.
    return;
  }
  yield* put(showSuccess({ title: i18n.t('downloadReportSuccessTitle') }));
  yield* put(ModularFolderStateActions.exportToExcelSuccess(meta));
}
