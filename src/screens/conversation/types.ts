import type { InputPartition } from 'shared/core/domain/message';

export type ConversationParams = {
  roomId: string;
  /** Where "back" leads, when not to the list of conversations. */
  backOptions?: { routeName: string; params?: Record<string, unknown> };
  /** What the composer begins with. */
  defaultInput?: readonly InputPartition[];
  /** These come with the link by which an outside forms app returns. */
  kizeoFormId?: string;
  kizeoDataId?: string;
};
