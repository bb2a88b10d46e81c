import { reportEvent } from '../internal/outsideEvents';
import type { SocialAppEvents } from './contract';

export type * from './contract';

export const socialAppEvents: SocialAppEvents = {
  logEvent: (name) => reportEvent('attribution', name, { channel: 'social network' }),
};
