import dayjs from 'dayjs';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectUsername } from 'shared/core/modules/user';
import { Color, Icon, Spacing, Text } from 'shared/uiKit';

type LockedAnswersBannerProps = {
  /** Id of the user who has checked the locking box. */
  lockedBy?: string;
  lockedAt?: Date;
  /** Whether it's about one answer or several. */
  mode: 'singular' | 'plural';
};

/** Says who keeps others from changing what is below, and since when. */
export function LockedAnswersBanner({ lockedBy, lockedAt, mode }: LockedAnswersBannerProps) {
  const { t } = useTranslation();
  const actor = useSelector(selectUsername(lockedBy));
  const at = dayjs(lockedAt);
  const key = mode === 'plural' ? 'lockMessagePlural' : 'lockMessageSingular';
  return (
    <View style={styles.banner}>
      <Icon name="lock-01" />
      <Text style={styles.text}>
        {t(`modularRecords.${key}`, { actor, date: at.format('L'), time: at.format('LT') })}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    paddingVertical: Spacing.S12,
    backgroundColor: Color.YELLOW_EARTH,
  },
  text: { flex: 1 },
});
