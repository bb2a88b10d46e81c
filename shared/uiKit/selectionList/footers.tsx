/*
 * Provides the short notices and the loading mark that stand below a list's rows. The notices
 * differ in their translation key alone and share one centred text component.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Preloader } from '../preloader';
import { Text } from '../text';
import { Spacing } from '../theme';

/** What stands below a list's last row. */
const TextFooter = ({ textKey }: { textKey: string }) => {
  // Translating here lets the exported footers name just a key, and they follow a change of
  // language.
  const { t } = useTranslation();
  return (
    <Text color="FONT_MEDIUM_EMPHASIS" style={styles.text}>
      {t(textKey)}
    </Text>
  );
};

export const LoadMoreErrorFooter = () => <TextFooter textKey="loadMoreError" />;
export const NoResultFooter = () => <TextFooter textKey="roomList.noResult" />;
/** Guests can't begin a conversation themselves. */
export const NoRoomForGuestFooter = () => <TextFooter textKey="roomList.noneForGuest" />;

/**
 * The preloader fills its parent and adds no height itself, so the box's fixed height makes the
 * room.
 */
export const LoadingFooter = () => (
  <View style={styles.loading} testID="ide2e-tickets-loading">
    <Preloader absoluteFill transparent color="BLUE_AZURE" />
  </View>
);

const styles = StyleSheet.create({
  text: { paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S16, textAlign: 'center' },
  loading: { height: 50 },
});
