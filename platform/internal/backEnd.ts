import { environment } from '../environment';
import { withDevelopmentHost } from '../environment/withDevelopmentHost';

/** The local back end speaks the protocols of the hosted services at the same address. */
export const backEndUrl = withDevelopmentHost(environment.APP_ENGINE_API_BASE_URL);
