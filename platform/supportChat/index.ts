import { reportEvent } from '../internal/outsideEvents';
import type { SupportChatService } from './contract';
import { openMessenger } from './messenger';

export type * from './contract';

let userId: string | undefined;

const report = async (name: string, details: Record<string, unknown> = {}) =>
  reportEvent('support-chat', name, { userId, ...details });

export const supportChat: SupportChatService = {
  /** What proves the user's identity to the service stays here. */
  setUserHash: () => report('user hash'),
  async loginWithUserAttributes(attributes) {
    userId = attributes.userId;
    await report('login');
  },
  updateUser: (attributes) => report('update user', attributes),
  async logout() {
    await report('logout');
    userId = undefined;
  },
  showMessenger: () => openMessenger({ user: userId }),
  showMessageComposer: (text) => openMessenger({ user: userId, text }),
  showArticle: (article) => openMessenger({ user: userId, article }),
  /** Whoever has the token can write on the phone's lock screen: it stays here, too. */
  sendDeviceToken: () => report('device token'),
  /** The service's own notifications come by the same way as all others. */
  async handlePendingPushMessage() {},
};
