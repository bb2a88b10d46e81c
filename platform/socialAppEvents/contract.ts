/** Tells the social networks, which advertise the app, what came of it. */
export interface SocialAppEvents {
  /** Nobody waits for it, and it never fails. */
  logEvent(name: string): void;
}
