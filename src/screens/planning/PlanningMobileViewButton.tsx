/*
 * Draws a card with a faint picture of a week and a button on top of it, which leads to the
 * planning.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { PlanningWeek } from 'shared/assets/images/PlanningWeek';
import { Button, ColorStyle, Pressable, Radius, Spacing } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useNavigationService } from 'src/navigation';

/** The way to the planning, beside the one to the map. */
export function PlanningMobileViewButton() {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  // Shared by the card and its button, so a press beside the button leads to the same place.
  const open = () => navigationService.navigate('PlanningMobileView');
  return (
    <Pressable
      // The button on it says the same.
      accessible={false}
      accessibilityRole="none"
      onPress={open}
      style={dimmedWhilePressed(styles.card)}
    >
      <View style={styles.picture}>
        <PlanningWeek />
      </View>
      <Button
        text={t('planning.navigationItem')}
        accessibilityLabel={t('planning.navigationItem')}
        variant="SECONDARY"
        size="SMALL"
        onPress={open}
      />
    </Pressable>
  );
}

/**
 * The picture fills the card without taking part in its layout, so the button alone is centred. It
 * lets presses through to the card, and the card's hidden overflow cuts it off at the rounded
 * corners.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    paddingHorizontal: Spacing.S16,
    borderWidth: 2,
    borderColor: ColorStyle.BACKGROUND_STANDARD,
    borderRadius: Radius.SMALL,
  },
  picture: { ...StyleSheet.absoluteFill, opacity: 0.4, pointerEvents: 'none' },
});
