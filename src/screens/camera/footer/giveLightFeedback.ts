import { HapticService } from 'shared/core/modules/notifications';

/** The phone ticks under the finger. Nobody waits for it. */
export function giveLightFeedback(): void {
  HapticService.renderFeedback('info-light').catch((error) => console.error('Cannot give haptic feedback', error));
}
