/** Where failures go that concern developers, not the person at the screen. */
export const errorReporting = Object.freeze({
  setUserId(_userId: string): void {},
  reportError(error: unknown, context: string): void {
    console.error('report error', context, error);
  },
});
