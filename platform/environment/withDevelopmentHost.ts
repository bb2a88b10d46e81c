import { device } from '../device';

// biome-ignore lint/suspicious/noTemplateCurlyInString: the deployment's record holds this very text.
const placeholder = '${LOCALHOST}';

/** A setting with the name by which this device reaches the machine that a local back end runs on. */
export const withDevelopmentHost = (setting: string): string => setting.replace(placeholder, device.developmentHost);
