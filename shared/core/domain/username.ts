import { i18n } from '../localisation';

/** How a user is called wherever one is shown. */
export const getUsername = (user?: { username?: string }): string => user?.username || i18n.t('userNonRecognized');
