import { i18n } from '../localisation';

/** In place of a name that is still on its way. */
export const COMING_USERNAME = '…';

/** How a user is called wherever one is shown. */
export const getUsername = (user?: { username?: string }): string => user?.username || i18n.t('userNonRecognized');
