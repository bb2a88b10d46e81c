import type { ComponentType } from 'react';
import type { UserMessage } from 'shared/core/domain/message';
import { PromotePhotoGallery } from 'src/screens/galleries';
import { RoomCarousel } from './carousels';
import { MessageActionSheet } from './messageMenu';
import type { OpenPhotoEditor } from './messageMenu/items';
import { ConversationSearch } from './search';
import { ConversationAttachFlow, ConversationForwardFlow } from './selection';
import { ConversationOnboarding } from './tour';

type InRoom = { roomId: string };

type ConversationElements = {
  /** What can be done with the message that was held down. */
  readonly MessageActionSheet: ComponentType<
    InRoom & {
      open: boolean;
      onClose: () => void;
      selectedMessage: UserMessage;
      openPhotoEditor: OpenPhotoEditor;
    }
  >;
  /** Invites whoever scrolls far back in a hurry to look among the photos. */
  readonly PromotePhotoGallery: ComponentType<InRoom & { isVisible: boolean; onClose: () => void }>;
  /** Shows newcomers around, above all the others. */
  readonly Tutorial: ComponentType<InRoom>;
  /** Sheets and panels that open by themselves when something in the store says so. */
  readonly panels: readonly ComponentType<InRoom>[];
  /** Cover the whole conversation, the later ones those before. */
  readonly overlays: readonly ComponentType<InRoom>[];
};

/** What the conversation shows besides its messages and the composer. Each joins in here and nowhere else. */
export const conversationElements: ConversationElements = {
  MessageActionSheet,
  PromotePhotoGallery,
  Tutorial: ConversationOnboarding,
  panels: [ConversationSearch, ConversationAttachFlow, ConversationForwardFlow],
  overlays: [RoomCarousel],
};
