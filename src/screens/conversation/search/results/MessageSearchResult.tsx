import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useMessageDate } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { ColorStyle, Radius, Spacing, Text } from 'shared/uiKit';
import { MessageSender } from '../../message/sender/MessageSender';
import type { SearchResult } from '../SearchConversationContext';
import { getMessageMatchRenderer } from './matches';

/**
 * Lets every touch through to what lies around it: neither names nor links lead anywhere in here. For screen readers, what
 * lies around it says everything.
 */
export const MessageSearchResultHoverable = ({ children }: { children: ReactNode }) => (
  <View aria-hidden style={styles.untouchable}>
    {children}
  </View>
);

type MessageSearchResultProps = { poolId?: string; message: UserMessage; searchResult: SearchResult };

/** A message that was found, as a small card. */
export function MessageSearchResult({ poolId, message, searchResult }: MessageSearchResultProps) {
  const date = useMessageDate(message.createdAt);
  return (
    <MessageSearchResultHoverable>
      <View style={styles.card}>
        <View style={styles.header}>
          <View style={styles.sender}>
            <MessageSender poolId={poolId} message={message} />
          </View>
          <Text size="SMALL" color="FONT_LOW_EMPHASIS" numberOfLines={1} style={styles.date}>
            {date}
          </Text>
        </View>
        {getMessageMatchRenderer(message, searchResult)}
      </View>
    </MessageSearchResultHoverable>
  );
}

const styles = StyleSheet.create({
  untouchable: { pointerEvents: 'none' },
  card: { padding: Spacing.S8, borderRadius: Radius.SMALL, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  header: { flexDirection: 'row', justifyContent: 'space-between', gap: Spacing.S8 },
  sender: { flexShrink: 1 },
  date: { flexShrink: 0 },
});
