/** Offers an action to the phone's developer menu. This app adds nothing to that menu. */
export function useDevEntry(_label: string, _action: () => void): void {}
