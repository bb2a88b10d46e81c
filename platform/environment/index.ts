import type { Environment } from './contract';
import { describeDeployment } from './deployment';

export type { Environment } from './contract';

// biome-ignore lint/suspicious/noTemplateCurlyInString: replaced by the machine's name as the device sees it.
const localHost = 'http://${LOCALHOST}';

/** A development server names the machine that it runs on, which to a phone is another one. */
const backEnd =
  process.env.EXPO_PUBLIC_BACK_END?.replace(/^http:\/\/localhost(?=:|$)/, localHost) || `${localHost}:4400`;

export const environment: Environment = describeDeployment(backEnd);
