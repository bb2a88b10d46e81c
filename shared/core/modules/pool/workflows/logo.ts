/*
 * Uploads a pool's logo in three steps: the back end names a target, the file goes there, and the
 * pool is then pointed to that path. The store changes only with the answer to the last step, so a
 * failure before it leaves the shown logo alone and raises an alert.
 */
import { call, put } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { untilAnswered } from '../../../backend/untilAnswered';
import { fileUpload } from '../../../files/fileUpload';
import { i18n } from '../../../localisation';
import { getBasename, getExtension } from '../../../runtime/helpers';
import { showError } from '../../alert/actions';
import { setLogo, type uploadLogo } from '../actions';

/** Hardly anything that shows pictures knows this extension of a JPEG file. */
const toKnownName = (filename: string) =>
  getExtension(filename) === 'jfif' ? `${getBasename(filename)}.jpg` : filename;

export function* uploadLogoSaga({ payload: { file, poolId } }: ReturnType<typeof uploadLogo>) {
  if (!file || !poolId) return;
  try {
    // The new name only serves to ask for the path; the file itself is passed on as it came.
    const filename = toKnownName(file.filename);
    const target = yield* call(Api.createPoolLogoUploadPath, { poolId, filename });
    yield* call(fileUpload.upload, { file, ...target });
    const change = { storagePath: target.storagePath, poolId };
    const logo = yield* call(() => untilAnswered(() => Api.updatePoolLogo(change)));
    yield* put(setLogo({ logo, poolId }));
  } catch (error) {
    yield* put(showError({ title: i18n.t('uploadLogoErrorMessage'), message: (error as Error).message }));
  }
}
