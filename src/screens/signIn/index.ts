/*
 * Ties the names of the sign-in routes to their screens and to the params that each one takes. The
 * type and the record share their keys, so a new screen needs an entry in both.
 */
import type { ForgotPasswordEmailSentParams } from 'shared/components/auth/forgotPasswordEmailSent';
import type { ScreenRecords } from 'src/navigation';
import { WelcomeScreen } from 'src/screens/welcome';
import { ConfirmationCodeScreen } from './code/ConfirmationCode';
import type { ConfirmationCodeParams } from './code/useConfirmationCode';
import { SSOElevationScreen } from './elevation/SSOElevation';
import { SignInEmailScreen } from './email/SignInEmail';
import { EnterPasswordScreen } from './password/EnterPassword';
import { ForgotPasswordEmailSentScreen } from './password/ForgotPasswordEmailSentScreen';
import type { EnterPasswordParams } from './password/usePassword';
import { SignInPhoneScreen } from './phone/SignInPhone';
import { SignInSSOScreen } from './sso/SignInSSO';

/**
 * Undefined marks a route that takes no params. The other types come from the code that reads
 * them, as with usePassword, so a change there shows up at callers.
 */
export type SignInRoutes = {
  Welcome: undefined;
  SignInPhone: undefined;
  EnterPassword: EnterPasswordParams;
  SignInEmail: undefined;
  ConfirmationCode: ConfirmationCodeParams;
  SignInSSO: undefined;
  ForgotPasswordEmailSent: ForgotPasswordEmailSentParams;
  SSOElevation: undefined;
};

/**
 * The keys are the names passed to navigate, such as EnterPassword in useEmailLogin.
 */
export const signInScreens: ScreenRecords<SignInRoutes> = {
  Welcome: WelcomeScreen,
  SignInPhone: SignInPhoneScreen,
  EnterPassword: EnterPasswordScreen,
  SignInEmail: SignInEmailScreen,
  ConfirmationCode: ConfirmationCodeScreen,
  SignInSSO: SignInSSOScreen,
  ForgotPasswordEmailSent: ForgotPasswordEmailSentScreen,
  SSOElevation: SSOElevationScreen,
};
