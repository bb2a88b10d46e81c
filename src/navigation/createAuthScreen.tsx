import type { ComponentType } from 'react';
import { AuthScreenWrapper, authNavigationOptions } from 'shared/components/auth';
import type { ScreenRecord } from './types';

type AuthScreenOptions = Pick<ScreenRecord, 'NavigationOptions'> & {
  /** What leaving the screen backwards does, beside leading back. */
  useBack?: () => void;
};

/** A screen of the sign-in or the onboarding. */
export const createAuthScreen = (
  Content: ComponentType,
  { NavigationOptions = authNavigationOptions, useBack = () => {} }: AuthScreenOptions = {},
): ScreenRecord => ({
  Component: function AuthScreen() {
    useBack();
    return (
      <AuthScreenWrapper>
        <Content />
      </AuthScreenWrapper>
    );
  },
  NavigationOptions,
});
