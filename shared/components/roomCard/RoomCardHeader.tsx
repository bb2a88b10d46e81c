import { StyleSheet, View } from 'react-native';
import { Spacing, Text } from 'shared/uiKit';
import { useHomeDateFormat } from './useHomeDateFormat';

type RoomCardHeaderProps = { title: string; createdAt: Date | undefined; isUnread: boolean };

export function RoomCardHeader({ title, createdAt, isUnread }: RoomCardHeaderProps) {
  const date = useHomeDateFormat(createdAt);
  return (
    <View style={styles.line}>
      <Text weight="medium" numberOfLines={1} style={styles.title} id="ide2e-room-card-title">
        {title}
      </Text>
      <Text
        size="MEDIUM"
        color={isUnread ? 'BLUE_SAVOY' : 'FONT_MEDIUM_EMPHASIS'}
        numberOfLines={1}
        style={styles.date}
      >
        {date}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', minHeight: 24, gap: Spacing.S8 },
  title: { flex: 1, lineHeight: 21 },
  date: { flexShrink: 0 },
});
