/**
 * When the app started, in milliseconds since the epoch. The moment this module loads stands in until the phone's shell
 * reports the creation times of the application and of its activity.
 */
export const appStart = { applicationStarted: Date.now(), activityStarted: Date.now() };
