import { ImpactFeedbackStyle, impactAsync, NotificationFeedbackType, notificationAsync } from 'expo-haptics';
import { Vibration } from 'react-native';
import type { Haptics } from './contract';

export type * from './contract';

const impacts = { light: ImpactFeedbackStyle.Light, medium: ImpactFeedbackStyle.Medium };
const notifications = { success: NotificationFeedbackType.Success, error: NotificationFeedbackType.Error };

export const haptics: Haptics = {
  impact: (strength) => impactAsync(impacts[strength]),
  notify: (kind) => notificationAsync(notifications[kind]),
  vibrate: async () => Vibration.vibrate(),
};
