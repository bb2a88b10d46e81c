import { environment } from 'platform/environment';
import { withDevelopmentHost } from 'platform/environment/withDevelopmentHost';

/**
 * Verbose console output of single services. All are off in what ships; a developer turns one on in the working copy.
 * The type keeps the compiler from treating the guarded lines as dead.
 */
export const API_VERBOSE: boolean = false;
export const FIRESTORE_VERBOSE: boolean = false;
export const NAVIGATION_VERBOSE: boolean = false;
export const ANALYTICS_VERBOSE: boolean = false;
export const VERSION_VERBOSE: boolean = false;
export const DATADOG_VERBOSE: boolean = false;
export const LAUNCH_DARKLY_VERBOSE: boolean = false;
export const BACKGROUND_SERVICE_VERBOSE: boolean = false;
export const FILE_ALLOCATOR_REGISTRY_VERBOSE: boolean = false;
export const TIMINGS_VERBOSE: boolean = false;

const helpPage = `${withDevelopmentHost(environment.APP_ENGINE_API_BASE_URL)}/help.html`;

/** The help centre. The local back end has a small one of its own. */
export const SUPPORT_URL = process.env.EXPO_PUBLIC_HELP_CENTRE || helpPage;
/** News about the product. */
export const WHATS_NEW_URL = process.env.EXPO_PUBLIC_NEWS || `${helpPage}#article=news`;
