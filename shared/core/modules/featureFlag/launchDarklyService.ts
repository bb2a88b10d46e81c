import { device } from 'platform/device';
import { flagClient } from 'platform/featureFlags';
import type { FlagContext, FlagMap } from 'platform/featureFlags/contract';
import { type UserPoolRole, UserRoleRank } from '../../domain/roles';
import { LAUNCH_DARKLY_VERBOSE } from '../../runtime/buildSwitches';
import { getEnvironment } from '../../runtime/environment';

/** Right after the sign-in only the id is known; the rest comes with the user's document. */
export type FlagUser = {
  readonly user: {
    readonly id: string;
    readonly createdAt?: Date;
    readonly pools?: Readonly<Record<string, { readonly role: UserPoolRole }>>;
  };
  readonly auth: { readonly email?: string | null };
};

type Subscription = (flags: FlagMap) => void;

const ALL_FLAGS_LISTENER = '@@launchDarkly/all';
/** In seconds, before the app goes on with the flags it has. */
const CONFIGURATION_LIMIT = 1;

function debug(...values: unknown[]): void {
  if (LAUNCH_DARKLY_VERBOSE) console.log('LaunchDarklyService', ...values);
}

/** Describes to the flag service for whom it evaluates the flags. */
export abstract class AbstractLaunchDarklySDK {
  protected getContext(flagUser: FlagUser | null): FlagContext {
    const context: FlagContext = { kind: 'multi', platform: { key: device.operatingSystem } };
    if (!flagUser) return context;
    const { id, createdAt, pools } = flagUser.user;
    const email = flagUser.auth.email ?? '';
    const roles = Object.values(pools ?? {}).map(({ role }) => role);
    const [highestRole] = roles.sort((one, other) => UserRoleRank[other] - UserRoleRank[one]);
    return {
      ...context,
      user: {
        kind: 'user',
        key: id,
        ...(createdAt && { createdAt: createdAt.toISOString() }),
        ...(email && { emailDomain: email.slice(email.lastIndexOf('@') + 1) }),
        ...(pools && { poolIds: Object.keys(pools), poolCount: roles.length }),
        ...(highestRole && { highestRole }),
      },
    };
  }
}

export class LaunchDarklySDK extends AbstractLaunchDarklySDK {
  private readonly client = flagClient;
  private isInitialized = false;
  /** Signed in before the client was ready; identified as soon as it is. */
  private pendingUser: FlagUser | null = null;
  private subscription: Subscription = () => {};

  async init(): Promise<void> {
    const settings = {
      mobileKey: getEnvironment().LAUNCH_DARKLY.NATIVE_KEY,
      debugMode: LAUNCH_DARKLY_VERBOSE,
      enableAutoEnvAttributes: true,
    };
    try {
      await this.client.configure(settings, this.getContext(null), CONFIGURATION_LIMIT);
    } catch (error) {
      // The client outlives a reload of the app's code.
      if ((error as Error).message !== 'LaunchDarkly SDK already initialized') throw error;
    }
    this.isInitialized = true;
    const user = this.pendingUser;
    this.pendingUser = null;
    if (user) await this.setUser(user);
  }

  /** Nobody waits for it: without network the first flags may take hours to come. */
  publishAllFlags(): void {
    this.client.allFlags().then((flags) => this.subscription(flags), console.error);
  }

  async setUser(user: FlagUser | null): Promise<void> {
    if (!this.isInitialized) {
      this.pendingUser = user;
      return;
    }
    await this.client.identify(this.getContext(user));
    this.publishAllFlags();
  }

  subscribe(subscription: Subscription): void {
    this.subscription = subscription;
    this.client.registerAllFlagsListener(ALL_FLAGS_LISTENER, () => this.publishAllFlags());
    this.publishAllFlags();
  }

  unsubscribe(): void {
    this.client.unregisterAllFlagsListener(ALL_FLAGS_LISTENER);
  }
}

let instance: LaunchDarklySDK | undefined;

/** The one way to the flag service. Until `init` has begun, the other calls have no effect. */
export const LaunchDarklyService = {
  async init(): Promise<void> {
    if (instance) return debug('Prevented duplicated init');
    debug('init');
    // Calls made while the client starts already go to it.
    instance = new LaunchDarklySDK();
    await instance.init();
  },

  async setUser(user: FlagUser | null): Promise<void> {
    debug('setUser', user?.user.id);
    await instance?.setUser(user);
  },

  subscribe(subscription: Subscription): void {
    debug('subscribe');
    instance?.subscribe(subscription);
  },

  unsubscribe(): void {
    debug('unsubscribe');
    instance?.unsubscribe();
  },
};
