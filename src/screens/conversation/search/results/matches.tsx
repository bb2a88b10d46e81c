/*
 * Chooses the body of a found message's card by the type of the message. The switch in
 * `getMessageMatchRenderer` narrows the message and hands it to the component for that type. Those
 * components differ only in their visual, a thumbnail for images and an icon for the others, and
 * share the layout of `MatchRow`. There the words come from `getShownWords` and are drawn by
 * `SearchTextResult`, so a type whose words need special treatment is handled over there, not
 * here.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { UserMessage } from 'shared/core/domain/message';
import { Icon, type IconName, Image, Radius, Spacing } from 'shared/uiKit';
import type { SearchResult } from '../SearchConversationContext';
import { getShownWords } from './getShownWords';
import { SearchTextResult } from './SearchTextResult';

/**
 * Picks the member of the union with that `type`: `MessageOf<'image'>` is the image message alone,
 * so its component can read the attachment without checking the type again.
 */
type MessageOf<Type extends UserMessage['type']> = Extract<UserMessage, { type: Type }>;
type MatchProps<Type extends UserMessage['type']> = { message: MessageOf<Type>; searchResult: SearchResult };

type MatchRowProps = {
  visual: ReactNode;
  message: UserMessage;
  searchResult: SearchResult;
  /**
   * Moves the text down to line up with the visual beside it: 2 for the icons, 4 for the image.
   */
  textOffset?: number;
};

const MatchRow = ({ visual, message, searchResult, textOffset = 2 }: MatchRowProps) => (
  <View style={styles.row}>
    {visual}
    <View style={[styles.text, { marginTop: textOffset }]}>
      <SearchTextResult result={searchResult} text={getShownWords(message)} />
    </View>
  </View>
);

const renderIcon = (name: IconName) => <Icon name={name} size="MEDIUM" color="FONT_HIGH_EMPHASIS" />;

export const MessageTextMatch = ({ message, searchResult }: MatchProps<'text'>) => (
  <MatchRow visual={renderIcon('message-circle-01')} message={message} searchResult={searchResult} />
);

/**
 * The attachment may be missing; the image then has no source, and the words still stand beside
 * its place.
 */
export const MessageImageMatch = ({ message, searchResult }: MatchProps<'image'>) => (
  <MatchRow
    visual={
      <Image
        source={message.attachment?.original.downloadUrl}
        preferredSize="thumbnail"
        contentFit="cover"
        style={styles.image}
      />
    }
    message={message}
    searchResult={searchResult}
    textOffset={4}
  />
);

export const MessageVideoMatch = ({ message, searchResult }: MatchProps<'video'>) => (
  <MatchRow visual={renderIcon('play')} message={message} searchResult={searchResult} />
);

export const MessageDocumentMatch = ({ message, searchResult }: MatchProps<'document'>) => (
  <MatchRow visual={renderIcon('file-04')} message={message} searchResult={searchResult} />
);

export const MessageAudioMatch = ({ message, searchResult }: MatchProps<'audio'>) => (
  <MatchRow visual={renderIcon('microphone-01')} message={message} searchResult={searchResult} />
);

export const MessageGeolocationMatch = ({ message, searchResult }: MatchProps<'geolocation'>) => (
  <MatchRow visual={renderIcon('marker-pin-01')} message={message} searchResult={searchResult} />
);

/** What stands on the card of a message of that kind. */
export function getMessageMatchRenderer(message: UserMessage, searchResult: SearchResult): ReactNode {
  // The return type allows undefined, so a type without a case would leave the card without a body
  // instead of breaking the list.
  switch (message.type) {
    case 'text':
      return <MessageTextMatch message={message} searchResult={searchResult} />;
    case 'image':
      return <MessageImageMatch message={message} searchResult={searchResult} />;
    case 'video':
      return <MessageVideoMatch message={message} searchResult={searchResult} />;
    case 'document':
      return <MessageDocumentMatch message={message} searchResult={searchResult} />;
    case 'audio':
      return <MessageAudioMatch message={message} searchResult={searchResult} />;
    case 'geolocation':
      return <MessageGeolocationMatch message={message} searchResult={searchResult} />;
  }
}

/**
 * `flexShrink` makes long words wrap beside the visual instead of running out of the card. A
 * height of 24 with an aspect ratio of 1 makes the thumbnail a square of 24 by 24.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: Spacing.S8 },
  text: { flexShrink: 1 },
  image: { height: 24, aspectRatio: 1, borderRadius: Radius.MINI },
});
