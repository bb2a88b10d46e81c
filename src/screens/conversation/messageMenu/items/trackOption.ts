import { trackEvent } from 'shared/core/runtime/analytics';

/** Counts what people do with messages. */
export const trackOption = (roomId: string, action: string): void =>
  trackEvent({ eventName: 'Click Message Action Sheet Option', room_id: roomId, action });
