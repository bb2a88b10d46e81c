/** What leaves the back end for the outside world; the console shows it. */
export type Sent =
  | { kind: 'sms'; to: string; text: string }
  | { kind: 'mail'; to: string; subject: string; text: string; link?: string }
  | { kind: 'notification'; userId: string; title: string; text: string; data: Readonly<Record<string, string>> }
  /** An event that the app reported to analytics, monitoring, attribution or support chat. */
  | { kind: 'event'; service: string; name: string; details: unknown };

export interface OutsideWorld {
  send(sent: Sent): void;
  /** Newest first. */
  list(kind?: Sent['kind'], limit?: number): readonly (Sent & { at: Date })[];
}
