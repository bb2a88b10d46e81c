import { environment } from '../environment';
import { withDevelopmentHost } from '../environment/withDevelopmentHost';

export const backEndUrl = withDevelopmentHost(environment.APP_ENGINE_API_BASE_URL);

/** Host and port at which the local back end speaks the protocols of the hosted services. */
export const emulatorHost = withDevelopmentHost(environment.FIREBASE.EMULATOR.HOST_ENDPOINT);
