/*
 * Turns the typed segments into partitions on each render and stores them as the caption of bucket
 * `id`.
 */
import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { InputPartitionHelper, type MentionAwareText } from 'shared/core/domain/inputPartition';
import { captionSenderBucket } from 'shared/core/modules/fileBucket';
import { withoutHurry } from 'shared/core/runtime/batching';

/** What is typed about the files waits with them. */
export function useKeptCaption(id: string, mentionAwareText: MentionAwareText): void {
  const dispatch = useDispatch();
  // Strings compare by content, so an equal caption in a new array does not run the effect again.
  const content = JSON.stringify(InputPartitionHelper.segmentsToInputPartitions(mentionAwareText.getSegments()));
  useEffect(() => {
    dispatch(withoutHurry(captionSenderBucket({ id, caption: JSON.parse(content) })));
  }, [content, id, dispatch]);
}
