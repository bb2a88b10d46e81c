/*
 * Converts the stored partitions of a text into one string with mention markers, and edited
 * segments back into partitions. On the way in, texts are joined and each known mention is written
 * out, with a marker at the place where it begins. On the way back a user mention keeps just the
 * id, so its name is looked up again at the next rendering. The emptiness checks and the trimming
 * work on partitions directly and leave the given array as it is.
 */
import type { InputPartition } from '../attachment';
import type { Segment } from './markedText';
import { EveryoneMentionMarker, type GetUsername, type MentionMarker, UserMentionMarker } from './mentionMarkers';

const textToInputPartition = (content: string) => ({ type: 'text', content }) satisfies InputPartition;

function createMarker(
  partition: Exclude<InputPartition, { type: 'text' }>,
  anchorIndex: number,
  getUsername: GetUsername,
): MentionMarker | undefined {
  switch (partition.type) {
    case 'mention':
      return new UserMentionMarker(anchorIndex, partition.userId, getUsername);
    case 'mention-everyone':
      return new EveryoneMentionMarker(anchorIndex);
    default:
      // A newer version of the app may have written more than this one knows.
      return undefined;
  }
}

function getTextAndMarkersFromInputPartitions(partitions: readonly InputPartition[], getUsername: GetUsername) {
  const markers: MentionMarker[] = [];
  let text = '';
  for (const partition of partitions) {
    if (partition.type === 'text') {
      text += partition.content;
      continue;
    }
    const marker = createMarker(partition, text.length, getUsername);
    // An unknown kind adds neither text nor marker, so later anchors still fit.
    if (!marker) continue;
    markers.push(marker);
    text += marker.renderText();
  }
  return { text, markers };
}

function toInputPartition(segment: Segment): InputPartition {
  if (segment.type === 'text') return textToInputPartition(segment.text);
  const { marker } = segment;
  if (marker instanceof UserMentionMarker) return { type: 'mention', userId: marker.userId };
  if (marker instanceof EveryoneMentionMarker) return { type: 'mention-everyone' };
  // A marker of another kind is kept as its words, so the text still reads the same.
  console.warn(`PartitionHelper.toInputPartitions :: marker type ${marker.type} is not handled properly`);
  return textToInputPartition(marker.renderText());
}

/**
 * Empty texts don't count, a mention does, and a missing list has no content.
 */
const isNotEmpty = (partitions?: readonly InputPartition[]): boolean =>
  partitions?.some((partition) => partition.type !== 'text' || partition.content.length > 0) ?? false;

const isBlank = (partition?: InputPartition) => partition?.type === 'text' && partition.content.trim() === '';

/** Takes the blank space off both ends. Between two mentions it stays. */
function trimInputPartitions(partitions: readonly InputPartition[]): InputPartition[] {
  let start = 0;
  let end = partitions.length;
  // Whole blank partitions go first; trimming just the outermost one would leave the blanks of the
  // next. If all are blank, `start` meets `end` and the result is empty.
  while (start < end && isBlank(partitions[start])) start += 1;
  while (start < end && isBlank(partitions[end - 1])) end -= 1;
  return partitions.slice(start, end).map((partition, index, kept) => {
    if (partition.type !== 'text') return partition;
    // A single remaining partition is both first and last, so " a " loses both spaces. Next to a
    // mention, a text is trimmed on its outer side only.
    const content = index === 0 ? partition.content.trimStart() : partition.content;
    return textToInputPartition(index === kept.length - 1 ? content.trimEnd() : content);
  });
}

/** What can be done with the text of a message, a caption or a transcription. */
export const InputPartitionHelper = Object.freeze({
  getTextAndMarkersFromInputPartitions,
  segmentsToInputPartitions: (segments: readonly Segment[]) => segments.map(toInputPartition),
  /** Blank space counts as content. */
  isEmpty: (partitions?: readonly InputPartition[]) => !isNotEmpty(partitions),
  isNotEmpty,
  trimInputPartitions,
  /** The words alone, mentions written out. */
  inputPartitionsToText: (partitions: readonly InputPartition[], getUsername: GetUsername) =>
    getTextAndMarkersFromInputPartitions(partitions, getUsername).text,
  textToInputPartition,
});
