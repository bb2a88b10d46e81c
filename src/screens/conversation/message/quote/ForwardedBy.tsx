/*
 * Draws one row with an arrow and the name of the user in message.forwarded.by, which is looked up
 * in the store. Icon and words take their colours from the message's own styles, so they match the
 * bubble around them.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useMessageStyles } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { utils } from 'shared/core/modules/message';
import { selectUsername } from 'shared/core/modules/user';
import { Icon, Spacing, Text } from 'shared/uiKit';

/** Says whose words these were first. */
export function ForwardedBy({ message, isReply }: { message: UserMessage; isReply: boolean }) {
  const { t } = useTranslation();
  const author = useSelector(selectUsername(message.forwarded?.by));
  const { textStyle, textColor } = useMessageStyles({ isReply, hasReactions: utils.messageHasReactions(message) });
  // The name is nested in the label's text, so that the limit of two lines counts both together.
  return (
    <View style={styles.row}>
      <Icon name="corner-up-right" size="MINI" color={textColor} />
      <Text style={[textStyle, styles.text]} numberOfLines={2}>
        {t('forwardedBy')} <Text weight="bold">{author}</Text>
      </Text>
    </View>
  );
}

/**
 * The text has to shrink, or a long name would push past the row's edge instead of wrapping.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S4,
    paddingHorizontal: Spacing.S8,
    paddingTop: Spacing.S4,
  },
  text: { flexShrink: 1 },
});
