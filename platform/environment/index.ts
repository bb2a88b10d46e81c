import type { Environment } from './contract';
import { describeDeployment } from './deployment';

export type { Environment } from './contract';

// biome-ignore lint/suspicious/noTemplateCurlyInString: replaced by the machine's name as the device sees it.
const localBackEnd = 'http://${LOCALHOST}:4400';

export const environment: Environment = describeDeployment(process.env.EXPO_PUBLIC_BACK_END || localBackEnd);
