import { alerts } from 'platform/alerts';
import type { Alert } from 'platform/alerts/contract';
import { navigationService } from './navigationService';

/**
 * Shows an alert about what is on screen. It goes with that, such as when a notification leads to another conversation:
 * people would take it for a question about what they see behind it.
 */
export function showAlertHere(alert: Alert): void {
  navigationService.onceElsewhere(alerts.show(alert));
}
