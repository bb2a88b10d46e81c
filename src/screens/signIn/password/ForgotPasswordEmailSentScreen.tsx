/*
 * Passes the route's email and mode on to the shared component that confirms a sent mail.
 */
import { authNavigationOptions } from 'shared/components/auth';
import {
  ForgotPasswordEmailSent,
  type ForgotPasswordEmailSentParams,
} from 'shared/components/auth/forgotPasswordEmailSent';
import { type ScreenRecord, useRouteService } from 'src/navigation';

export const ForgotPasswordEmailSentScreen: ScreenRecord = {
  Component: function ForgotPasswordEmailSentRoute() {
    // usePassword comes here with mode user, useResetPassword with forced. A missing mode counts
    // as user, a missing email as empty.
    const routeService = useRouteService<ForgotPasswordEmailSentParams>();
    return (
      <ForgotPasswordEmailSent
        email={routeService.getParam('email', '')}
        mode={routeService.getParam('mode', 'user')}
      />
    );
  },
  NavigationOptions: authNavigationOptions,
};
