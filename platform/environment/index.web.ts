import type { Environment } from './contract';
import { describeDeployment } from './deployment';

export type { Environment } from './contract';

/** The back end serves the app itself, unless a development server with a port of its own does. */
export const environment: Environment = describeDeployment(process.env.EXPO_PUBLIC_BACK_END || location.origin);
