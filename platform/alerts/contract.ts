export type AlertButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?(): void;
};

export type Alert = {
  title: string;
  message?: string;
  buttons: readonly AlertButton[];
  /** Nobody else answers it. Where the device lets go of an alert, it ends with the user's sign-in. */
  isPersonal?: boolean;
};

export interface Alerts {
  /**
   * Stays until one of its buttons is pressed: neither a tap beside it nor the back button closes it. Gives the function
   * that ends it without an answer.
   */
  show(alert: Alert): () => void;
}
