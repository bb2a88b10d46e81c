export { AuthScreenTitle } from './AuthScreenTitle';
export { AuthScreenContent, AuthScreenWrapper } from './AuthScreenWrapper';
export {
  type AuthenticationFlow,
  getSupportedAuthencationFlow,
  type IdentityProvider,
  useFetchSSOProvider,
  useSSOProvider,
} from './authenticationFlow';
export { authScreensTokens } from './authScreensTokens';
export { BusyVeil } from './BusyVeil';
export { useBackSignout, useGiveUpSignInOnBack, useLogoutOnBack, useOnBack } from './backBehaviour';
export { authNavigationOptions, OnlyBackHeader, OnlyLogoutHeader } from './headers';
export { useDevEntry } from './useDevEntry';
export { useLeaveInvitation } from './useLeaveInvitation';
export { useRefreshSSOConnection } from './useRefreshSSOConnection';
export { useShouldElevateToSSO } from './useShouldElevateToSSO';
export { useSignoutAlert } from './useSignoutAlert';
