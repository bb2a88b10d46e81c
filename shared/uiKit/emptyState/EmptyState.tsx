/*
 * Looks up a kind of empty list by its type and draws the picture with a title and, where the kind
 * has one, a subtitle below. The texts are translation keys until Trans renders them.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../text';
import { Spacing } from '../theme';
import { Trans } from '../trans';
import { type EmptyStateType, emptyStateKinds } from './kinds';

/** What a list shows while it has nothing to show. */
export function EmptyState({ type }: { type: EmptyStateType }) {
  const { Picture, width, height, textOffset, title, subtitle } = emptyStateKinds[type];
  // The picture is hidden from screen readers, as the texts say it all. A negative offset pulls
  // the texts up: for documents they begin 217 − 45 = 172 below the picture's top.
  return (
    <View style={styles.column}>
      <View aria-hidden>
        <Picture width={width} height={height} />
      </View>
      <View style={[styles.texts, { marginTop: textOffset }]}>
        <Text weight="bold" size="BODY" style={styles.centred}>
          <Trans i18nKey={title} />
        </Text>
        {subtitle && (
          <Text color="FONT_MEDIUM_EMPHASIS" size="MEDIUM" style={[styles.centred, styles.subtitle]}>
            <Trans i18nKey={subtitle} />
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', justifyContent: 'center' },
  texts: { maxWidth: 240 },
  centred: { textAlign: 'center' },
  subtitle: { marginTop: Spacing.S8 },
});
