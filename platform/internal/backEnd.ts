import { device } from '../device';
import { environment } from '../environment';

// biome-ignore lint/suspicious/noTemplateCurlyInString: the deployment's record holds this very text.
const resolveHost = (value: string) => value.replace('${LOCALHOST}', device.developmentHost);

export const backEndUrl = resolveHost(environment.APP_ENGINE_API_BASE_URL);

/** Host and port at which the local back end speaks the protocols of the hosted services. */
export const emulatorHost = resolveHost(environment.FIREBASE.EMULATOR.HOST_ENDPOINT);
