/*
 * Asks for confirmation before a place is deleted and leaves the deletion itself to the callback.
 */
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { i18n } from 'shared/core/localisation';

export const askToDeleteLocation = (onConfirm: () => void): void =>
  newConfirmationAlert({
    title: i18n.t('placeSelection.deleteLocationTitle'),
    message: i18n.t('placeSelection.deleteLocationMessage'),
    // The callback gets no argument, which submit in usePlaceSelection passes on as "no place any
    // more".
    onConfirm: () => onConfirm(),
  });
