export type LoginInfos = {
  /** The number or address that was entered, masked. */
  readonly hint: string;
  readonly method: 'phone' | 'email';
};

export type LoginState = { lastLoginInfos?: LoginInfos };
