import type { InputPartition } from 'shared/core/domain/message';

/** What a room's pages can open over themselves, and be opened with. Those of the members are a web app's. */
export type ConversationDetailsPanel = 'report' | 'members' | 'editMembers';

export type ConversationParams = {
  roomId: string;
  /** Where "back" leads, when not to the list of conversations. */
  backOptions?: { routeName: string; params?: Record<string, unknown> };
  /** Something that the user has sent from elsewhere brings them here. It may still be on its way into the room. */
  hasSent?: boolean;
  /** What the composer begins with. */
  defaultInput?: readonly InputPartition[];
  /** What the folder shows at first, over itself. */
  openedPanel?: ConversationDetailsPanel;
  /** These come with the link by which an outside forms app returns. */
  kizeoFormId?: string;
  kizeoDataId?: string;
};
