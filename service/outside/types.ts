/** What leaves the back end for the outside world; the console shows it. */
export type Sent =
  | { kind: 'sms'; to: string; text: string }
  | { kind: 'mail'; to: string; subject: string; text: string; link?: string }
  | { kind: 'notification'; userId: string; title: string; text: string; data: Readonly<Record<string, string>> }
  /** A message that somebody wants to be looked at. */
  | { kind: 'report'; roomId: string; messageId: string; reportedBy: string }
  /** What somebody asks of support. Who it is, their phone says. */
  | { kind: 'question'; userId?: string; text: string }
  /** An event that the app reported to analytics, monitoring, attribution or support chat. */
  | { kind: 'event'; service: string; name: string; details: unknown };

export type FlagValue = boolean | string | Readonly<Record<string, unknown>>;
export type Flags = Readonly<Record<string, FlagValue>>;

export interface OutsideWorld {
  /** Belongs to the transaction in which it is called: what is rolled back was never sent. */
  send(sent: Sent): void;
  /** Takes back what the user's devices have not been told of the room yet. */
  withdrawNotifications(userId: string, roomId: string): void;
  /** Newest first. */
  list(kind?: Sent['kind'], limit?: number): readonly (Sent & { id: number; at: Date })[];
  /** The app's feature flags, as set now. */
  flags(): Flags;
  /** Refuses an unknown name and a value of another type than the flag's. */
  setFlag(name: string, value: unknown): void;
}
