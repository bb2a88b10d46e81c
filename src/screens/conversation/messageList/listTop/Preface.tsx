/*
 * Lays out a centred greeting with the given children below it, closed off by a separator.
 * `translation` is a key and not the text itself, so callers choose the wording by key.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ColorStyle, IconSize, Spacing, Text, Trans } from 'shared/uiKit';

/**
 * Translations refer to this element by the name `bold`, so renaming it means changing them too.
 */
const bold = <Text weight="medium" color="ACTION_CTA" />;

/** A greeting, and below it what one can begin with. */
export const Preface = ({ translation, children }: { translation: string; children?: ReactNode }) => (
  <View style={styles.block}>
    <View style={styles.column}>
      <View style={styles.greeting}>
        <Text size={IconSize.LARGE}>👋</Text>
        <Text style={styles.text}>
          <Trans i18nKey={translation} components={{ bold }} />
        </Text>
      </View>
      {children}
    </View>
  </View>
);

const styles = StyleSheet.create({
  block: { paddingHorizontal: Spacing.S16, paddingBottom: Spacing.S8 },
  column: {
    gap: Spacing.S16,
    paddingBottom: Spacing.S16,
    borderBottomWidth: 1,
    borderBottomColor: ColorStyle.SEPARATOR,
  },
  greeting: { alignItems: 'center', gap: Spacing.S8 },
  text: { textAlign: 'center' },
});
