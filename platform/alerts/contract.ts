export type AlertButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?(): void;
};

export type Alert = { title: string; message?: string; buttons: readonly AlertButton[] };

export interface Alerts {
  /** Stays until one of its buttons is pressed: neither a tap beside it nor the back button closes it. */
  show(alert: Alert): void;
}
