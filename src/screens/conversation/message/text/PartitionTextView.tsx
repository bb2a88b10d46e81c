import { Fragment, useMemo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { InputPartition } from 'shared/core/domain/message';
import { Color, Text } from 'shared/uiKit';
import { TextProcessor } from 'shared/uiKit/textProcessor';
import { BasicMentionPartitionTextView, ContactInfoMentionPartitionTextView } from './Mentions';

type PartitionTextViewProps = {
  partitions: readonly InputPartition[];
  /** For a light background. */
  dark?: boolean;
  textStyle?: StyleProp<TextStyle>;
  /** Laid over the text's style where it leads somewhere. */
  linkStyle?: StyleProp<TextStyle>;
  /** Of a link or a person's name. */
  onLongPress?: () => void;
  numberOfLines?: number;
  /** The words that a search has found. */
  highlight?: readonly string[];
};

/** What somebody wrote, with links to follow and the people that it calls. */
export function PartitionTextView({
  partitions,
  dark = false,
  textStyle,
  linkStyle,
  onLongPress,
  numberOfLines,
  highlight,
}: PartitionTextViewProps) {
  const style = useMemo(() => [{ color: dark ? Color.BLACK : Color.WHITE }, textStyle], [dark, textStyle]);

  function renderPartition(partition: InputPartition) {
    switch (partition.type) {
      case 'text':
        return (
          <TextProcessor
            enableLinks
            enablePhone
            textStyle={style}
            linkStyle={linkStyle}
            onLongPress={onLongPress}
            highlight={highlight}
          >
            {partition.content}
          </TextProcessor>
        );
      case 'mention':
        return (
          <ContactInfoMentionPartitionTextView
            partition={partition}
            textStyle={textStyle}
            dark={dark}
            onLongPress={onLongPress}
          />
        );
      case 'mention-everyone':
        return <BasicMentionPartitionTextView partition={partition} textStyle={textStyle} dark={dark} />;
      default:
        // A newer version of the app may know more kinds.
        return null;
    }
  }

  return (
    <Text style={style} numberOfLines={numberOfLines}>
      {partitions.map((partition, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have no other identity
        <Fragment key={index}>{renderPartition(partition)}</Fragment>
      ))}
    </Text>
  );
}
