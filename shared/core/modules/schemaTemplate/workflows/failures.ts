/*
 * Reports a failed template task on the console with its error, and to the user as an alert whose
 * title is the same for each task.
 */
import { put } from 'typed-redux-saga';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';

export function* sayThatItFailed(task: string, error: unknown, message?: string) {
  console.error(`Cannot ${task} a template`, error);
  yield* put(showError({ title: i18n.t('errorServer'), message }));
}
