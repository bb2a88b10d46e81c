/*
 * Turns the rate at which a filing succeeded into one alert: a success for all, an info for some,
 * an error for none. The destination is the front part of the translation key, so each one needs a
 * totalSuccess, a partialSuccess and an error text.
 */
import { put } from 'typed-redux-saga';
import type { RawSuccessRate } from '../../../../backend/raw/calls';
import { i18n } from '../../../../localisation';
import { showError, showInfo, showSuccess } from '../../../alert/actions';

type Destination =
  'attachInDirectoryAlert' | 'attachToModularFolderAlert.newFolder' | 'attachToModularFolderAlert.existingFolder';

/** How many of the messages found their place. */
export function* tellSuccess(destination: Destination, rate: RawSuccessRate) {
  switch (rate) {
    case 'total': {
      const message = i18n.t(`${destination}.totalSuccess`);
      yield* put(showSuccess({ title: i18n.t('alert.titleConfirmation'), message }));
      break;
    }
    case 'partial':
      yield* put(showInfo({ title: i18n.t(`${destination}.partialSuccess`) }));
      break;
    case 'none':
      yield* put(showError({ title: i18n.t(`${destination}.error`) }));
  }
}
