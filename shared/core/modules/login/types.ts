export type LoginInfos = {
  /** The number or address that was entered, masked. */
  readonly hint: string;
  readonly method: 'phone' | 'email';
};

/** A code that is on its way by text message. */
export type SentCode = {
  readonly verificationId: string;
  /** As its owner reads it. */
  readonly fullNumber: string;
  /** Whether the number has an account. */
  readonly exists: boolean;
  readonly sentAt: number;
};

export type LoginState = {
  lastLoginInfos?: LoginInfos;
  /** The phone may end the app while its owner reads the message. */
  sentCode?: SentCode;
};
