import { useEffect, useState } from 'react';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import type { InputPartition } from 'shared/core/domain/message';
import { type BegunCorrection, getCorrectionId, useBegun } from 'shared/core/modules/draft';
import { useMentionAwareTextState } from 'shared/core/modules/sending';

type Correction = { roomId: string; messageId: string; words?: readonly InputPartition[] };

/**
 * The new words of a message. Whoever leaves the conversation amid them, or whom the phone leaves, goes on with them when
 * they edit the message again, unless it has got others since, as from their computer.
 */
export function useCorrection({ roomId, messageId, words = [] }: Correction) {
  const { begun, keep } = useBegun<BegunCorrection>(getCorrectionId(messageId));
  const [before] = useState(() => JSON.stringify(words));
  const isCurrent = begun && JSON.stringify(begun.before ?? words) === before;
  const [initialText] = useState(isCurrent ? begun.text : words);
  const textState = useMentionAwareTextState(roomId, initialText);

  const text = InputPartitionHelper.segmentsToInputPartitions(textState.mentionAwareText.getSegments());
  const content = JSON.stringify(text);
  useEffect(() => {
    keep(content === before ? undefined : { before: JSON.parse(before), text: JSON.parse(content) });
  }, [content, before, keep]);
  return { ...textState, text, forget: () => keep() };
}
