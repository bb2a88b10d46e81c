import { StyleSheet, View } from 'react-native';
import { PixelSize, Radius, Skeleton, Spacing } from 'shared/uiKit';

const TITLE_HEIGHT = 20;

/** Ten days with titles of all lengths; on some there is more to do. */
const days = Array.from({ length: 10 }, (_, at) => ({
  id: at,
  titleWidth: 50 + ((at % 3) + 1) * ((at % 4) + 1) * 10,
  hasTwoRows: at % 4 === 0,
}));

const Row = () => <Skeleton height={PixelSize.S48} width="100%" borderRadius={Radius.SMALL} />;

/** Stands where the days will, until something is known of them. */
export const DayAssignationsSkeleton = () => (
  <View style={styles.days}>
    {days.map(({ id, titleWidth, hasTwoRows }) => (
      <View key={id} style={styles.day}>
        <Skeleton height={TITLE_HEIGHT} width={titleWidth} borderRadius={Radius.SMALL} />
        <Row />
        {hasTwoRows && <Row />}
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  days: { flex: 1, overflow: 'hidden', gap: Spacing.S16, padding: Spacing.S16 },
  day: { gap: Spacing.S12 },
});
