/*
 * Asks the back end on mounting, and then every half hour, whether the person must be signed out,
 * and does so with a notice if the answer is yes. The effect starts anew for another person or
 * provider; its cleanup stops the timer and also voids an answer that is still under way.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { useAuth } from 'shared/core/modules/actor';
import { showInfo } from 'shared/core/modules/alert';
import { UserActions } from 'shared/core/modules/user';
import { useLatest } from 'shared/uiKit/hooks';

const REFRESH_PERIOD_MS = 30 * 60 * 1000;

/** Signs people out whose company has ended the single sign-on that they came in by. */
export function useRefreshSSOConnection(): void {
  const { id, providerId } = useAuth() ?? {};
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const signOut = useLatest(() => {
    dispatch(showInfo({ title: t('sso.logout.title') }));
    dispatch(UserActions.disconnectUserCommand());
  });

  useEffect(() => {
    // Without a person, or with a provider whose id lacks this prefix, neither a request nor a
    // timer starts.
    if (!id || !providerId?.startsWith('oidc.')) return;
    let isCurrent = true;
    const refresh = async () => {
      try {
        const { shouldLogout } = await Api.refreshSsoConnection();
        // Somebody else may have signed in meanwhile.
        if (isCurrent && shouldLogout === true) signOut.current();
      } catch (error) {
        // A failed request signs nobody out; the timer simply asks again.
        console.error('Cannot refresh the single sign-on', error);
      }
    };
    refresh();
    const timer = setInterval(refresh, REFRESH_PERIOD_MS);
    return () => {
      isCurrent = false;
      clearInterval(timer);
    };
  }, [id, providerId, signOut]);
}
