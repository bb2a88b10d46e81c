import { StyleSheet, View } from 'react-native';
import { Spacing, Text } from 'shared/uiKit';
import { useHomeDateFormat } from './useHomeDateFormat';

/** The line height of a title. */
export const TITLE_LINE_HEIGHT = 21;

type RoomCardDateProps = { createdAt: Date | undefined; isUnread: boolean };

/** When something has happened last. */
export const RoomCardDate = ({ createdAt, isUnread }: RoomCardDateProps) => (
  <Text size="MEDIUM" color={isUnread ? 'BLUE_SAVOY' : 'FONT_MEDIUM_EMPHASIS'} style={styles.date}>
    {useHomeDateFormat(createdAt)}
  </Text>
);

type RoomCardHeaderProps = RoomCardDateProps & {
  title: string;
  /** Beside a date in large letters too little of a title is left to tell it from another: it gets two lines alone. */
  hasLargeTexts: boolean;
};

export const RoomCardHeader = ({ title, hasLargeTexts, ...date }: RoomCardHeaderProps) => (
  <View style={styles.line}>
    <Text
      weight="medium"
      numberOfLines={hasLargeTexts ? 2 : 1}
      // Phones cut no more than a single line in its middle.
      ellipsizeMode={hasLargeTexts ? 'tail' : 'middle'}
      style={styles.title}
      id="ide2e-room-card-title"
    >
      {title}
    </Text>
    {!hasLargeTexts && <RoomCardDate {...date} />}
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', minHeight: 24, gap: Spacing.S8 },
  title: { flex: 1, lineHeight: TITLE_LINE_HEIGHT },
  date: { flexShrink: 0 },
});
