import type { InputPartition } from 'shared/core/domain/message';

export const ConversationComposer = (_: { roomId: string; defaultInput?: readonly InputPartition[] }) => null;
