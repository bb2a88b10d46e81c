import { device } from 'platform/device';
import { supportChat } from 'platform/supportChat';
import { getEnvironment } from '../../runtime/environment';
import { generateHMACSha256 } from './generateHMACSha256';

/** Empty unless the deployment sets one: such a key has no place in the app's code. */
function getVerificationKey(): string {
  const { ID_VERIFICATION_KEY_ANDROID, ID_VERIFICATION_KEY_IOS } = getEnvironment().INTERCOM;
  return device.operatingSystem === 'android' ? ID_VERIFICATION_KEY_ANDROID : ID_VERIFICATION_KEY_IOS;
}

/** The chat with the support team, and the help articles. */
export class SdkIntercom {
  async initializeForUser({ userId }: { userId: string }): Promise<void> {
    const key = getVerificationKey();
    if (key) await supportChat.setUserHash(generateHMACSha256(userId, key, 'hex'));
    try {
      await supportChat.loginWithUserAttributes({ userId });
    } catch (error) {
      console.error('Intercom Error :', error);
    }
  }

  async updateUserAuth({ email, phone }: { email: string; phone: string }): Promise<void> {
    await supportChat.updateUser({ email, phone });
  }

  async updateUser(user: { username: string; firstName: string; lastName: string }): Promise<void> {
    const { username, firstName, lastName } = user;
    await supportChat.updateUser({ name: username, customAttributes: { firstName, lastName } });
  }

  async resetSession(): Promise<void> {
    await supportChat.logout();
  }

  async openChat(): Promise<void> {
    await supportChat.showMessenger();
  }

  async openChatWithMessage(text: string): Promise<void> {
    await supportChat.showMessageComposer(text);
  }

  async openArticle(articleId: string): Promise<void> {
    await supportChat.showArticle(articleId);
  }
}

export const intercom = new SdkIntercom();

/** Tells people without a workspace how to be let into somebody else's. */
export function openJoinArticle(): void {
  intercom.openArticle(getEnvironment().INTERCOM.ARTICLES.JOIN_A_WORKSPACE).catch(console.error);
}
