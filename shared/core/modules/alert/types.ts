/** Already translated. */
export type AlertText = { readonly title?: string; readonly message?: string };

export type AlertType = 'info' | 'warn' | 'error' | 'success';

/** The toast to show, or the empty record. */
export type AlertState = (AlertText & { readonly type: AlertType }) | { readonly type?: undefined };

/** The part of the store's state that this domain's selectors read. */
export type AlertSlice = { alert: AlertState };
