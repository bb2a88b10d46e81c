/*
 * Pairs each route of a room's information with the parameters it takes and the screen that draws
 * it. The type and the record share the same keys, and the list of members navigates by one of
 * those names, 'ConversationEditMember' with a roomId, to open the editor.
 */
import type { ScreenRecords } from 'src/navigation';
import { type ConversationInfoParams, ConversationInfoScreen } from './ConversationInfoScreen';
import {
  type ConversationNotificationPreferenceParams,
  ConversationNotificationPreferenceScreen,
} from './ConversationNotificationPreferenceScreen';
import { ConversationEditMember } from './members/ConversationEditMember';
import { ConversationSearchMember } from './members/ConversationSearchMember';

export type RoomInformationRoutes = {
  ConversationInfo: ConversationInfoParams;
  ConversationSearchMember: { roomId: string };
  ConversationEditMember: { roomId: string };
  ConversationNotificationPreference: ConversationNotificationPreferenceParams;
};

export const roomInformationScreens: ScreenRecords<RoomInformationRoutes> = {
  ConversationInfo: ConversationInfoScreen,
  ConversationSearchMember,
  ConversationEditMember,
  ConversationNotificationPreference: ConversationNotificationPreferenceScreen,
};
