/*
 * Draws a pressable line with a chevron and a title that opens or closes a part of a list. It
 * keeps no state: the parent owns isOpen and changes it through action.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { Icon, Pressable, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/**
 * What action receives is the state to go to, not the present one: a press while isOpen is true
 * calls action(false). A state setter can thus be passed as it is.
 */
type CollapseLineProps = { action: (isOpen: boolean) => void; title: string; isOpen: boolean };

/** The title of what can be folded away. */
export function CollapseLine({ action, title, isOpen }: CollapseLineProps) {
  const { t } = useTranslation();
  return (
    <Pressable
      accessibilityLabel={t(isOpen ? 'close' : 'open')}
      accessibilityValue={{ text: title }}
      aria-expanded={isOpen}
      style={dimmedWhilePressed(styles.line)}
      onPress={() => action(!isOpen)}
    >
      <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} color="ACTION_CTA" />
      <Text color="ACTION_CTA" numberOfLines={1} style={styles.title}>
        {title}
      </Text>
    </Pressable>
  );
}

/**
 * The title may shrink, so a long one is cut to its single line instead of pushing past the edge.
 */
const styles = StyleSheet.create({
  line: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, paddingHorizontal: Spacing.S16 },
  title: { flexShrink: 1 },
});
