import { HttpError } from '../../../backend/errors';
import { i18n } from '../../../localisation';
import { ExplainedError } from '../../../offline/errorStrategy';

/** A colleague may have deleted the record while somebody worked on it without network: a later try would change nothing. */
export const explainRefusal = (error: unknown): unknown =>
  error instanceof HttpError && error.status === 404
    ? new ExplainedError(i18n.t('modularFolderNoLongerExists'), { cause: error })
    : error;
