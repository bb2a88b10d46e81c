import type { AlertButton } from 'platform/alerts/contract';
import { i18n } from 'shared/core/localisation';
import { showAlertHere } from 'shared/core/runtime/showAlertHere';

type ConfirmationAlert = {
  title: string;
  message?: string;
  confirmText?: string;
  cancelText?: string;
  /** Of the button that confirms. */
  style?: AlertButton['style'];
  onConfirm: () => void;
  onCancel?: () => void;
};

/** Asks before something is done. */
export function newConfirmationAlert({
  title,
  message,
  confirmText = i18n.t('confirm'),
  cancelText = i18n.t('cancel'),
  style = 'destructive',
  onConfirm,
  onCancel,
}: ConfirmationAlert): void {
  showAlertHere({
    title,
    message,
    // It would be done in the name of whoever is signed in by then.
    isPersonal: true,
    buttons: [
      { text: confirmText, style, onPress: onConfirm },
      { text: cancelText, style: 'cancel', onPress: onCancel },
    ],
  });
}
