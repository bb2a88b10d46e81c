/**
 * Sets out what a support chat offers the app. Login names the user for whom the messenger then
 * opens, until logout. Each call resolves without a value, so failure shows only as a rejection.
 */
export type SupportChatAttributes = {
  email?: string;
  phone?: string;
  name?: string;
  customAttributes?: Readonly<Record<string, string>>;
};

export interface SupportChatService {
  /** Proves the identity of the user who logs in next. */
  setUserHash(hash: string): Promise<void>;
  loginWithUserAttributes(attributes: { userId: string }): Promise<void>;
  updateUser(attributes: SupportChatAttributes): Promise<void>;
  logout(): Promise<void>;
  showMessenger(): Promise<void>;
  showMessageComposer(text: string): Promise<void>;
  showArticle(articleId: string): Promise<void>;
  sendDeviceToken(token: string): Promise<void>;
  handlePendingPushMessage(): Promise<void>;
}
