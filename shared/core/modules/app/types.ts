import type { RawIdentityProvider } from '../../backend/raw';

/** Which root stack the interface shows. */
export type NavigationSwitch =
  | 'loading'
  | 'signed-out'
  | 'invalid-invitation'
  | 'need-username'
  | 'invite-congrats'
  | 'signed-in-no-workspace'
  | 'onboarding-need-company-industry'
  | 'onboarding-need-job'
  | 'onboarding-need-company-size'
  | 'onboarding-need-email'
  | 'onboarding-need-acquisition-source'
  | 'onboarding-invite-to-pool'
  | 'ok';

/** What an invitation leads to. */
type InviteTarget =
  | {
      readonly type: 'pool';
      readonly poolId: string;
      readonly poolName: string;
      /** The pool's single sign-on. */
      readonly identityProvider?: RawIdentityProvider;
    }
  | { readonly type: 'room'; readonly poolId: string; readonly roomId: string; readonly roomName: string };

export type InviteState =
  /** After a "no" of whoever was signed in, it's theirs. */
  | { readonly status: 'unknown'; readonly isDeclined?: true }
  | { readonly status: 'invalid' }
  | {
      readonly status: 'pending_check';
      readonly key: string;
      /** The invitation is good. Whoever is signed in is asked whether it's for them. */
      readonly isAsked?: true;
    }
  | ({ readonly status: 'valid' | 'joined'; readonly key: string } & InviteTarget);

export type AppNetworkState = {
  readonly isInternetReachable: boolean;
  /** "non-cellular", or the generation of the cellular network as the phone names it: "2g", "4g"… */
  readonly networkType: string;
  /** Whether it's worth trying again what failed. Absent before the first report. */
  readonly hasImproved?: boolean;
};

/** Where a link that was followed comes from. */
export type UtmParams = Readonly<
  Partial<Record<'utm_campaign' | 'utm_content' | 'utm_medium' | 'utm_source' | 'utm_term', string>>
>;

export type AppState = {
  /** False while the app is not in the foreground. */
  isActive: boolean;
  navigationSwitch: NavigationSwitch;
  network: AppNetworkState;
  inviteState: InviteState;
  isHandlingDeepLink: boolean;
  /** Last entered for an export. */
  extractEmail?: string;
  utmParams?: UtmParams;
  dynamicLinkForDebug?: string;
  showConversationOnboarding?: boolean;
};

/** The part of the store's state that this domain's selectors read. */
export type AppSlice = { app: AppState };
