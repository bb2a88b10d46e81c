import { i18n } from '../../localisation';
import { showError } from '../alert/actions';

/** For files that a directory has refused. */
export const describeUnfiled = () =>
  showError({
    title: i18n.t('attachInDirectoryAlert.error'),
    message: i18n.t('attachInDirectoryAlert.keptInConversation'),
  });
