import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '../icons';
import { useFontScale } from '../phone/textScale';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { Text } from '../text';
import { PixelSize, Spacing, withFocusableAttribute } from '../theme';
import { LabelWithIcon, type LabelWithIconProps } from './LabelWithIcon';

type ActionCardProps = {
  onPress?: () => void;
  disabled?: boolean;
  accessibilityLabel?: string;
  id?: string;
};

type BaseActionCardProps = ActionCardProps & {
  /** Where it isn't said, a card that can't be pressed shows no chevron. */
  hideChevron?: boolean;
  /** What screen readers say after the label. */
  accessibilityValue?: string;
  children?: ReactNode;
};

/** A row that leads somewhere: to a sheet, an editor, a further step. */
export const BaseActionCard = ({
  children,
  onPress,
  disabled = false,
  hideChevron = disabled,
  id,
  accessibilityLabel,
  accessibilityValue,
}: BaseActionCardProps) => (
  <Pressable
    id={id}
    accessibilityLabel={accessibilityLabel}
    accessibilityValue={accessibilityValue ? { text: accessibilityValue } : undefined}
    disabled={disabled}
    hitSlop={Spacing.S4}
    onPress={() => onPress?.()}
    style={dimmedWhilePressed(styles.card)}
    {...withFocusableAttribute}
  >
    <View style={styles.content}>{children}</View>
    {!hideChevron && <Icon name="chevron-right" color="FONT_LOW_EMPHASIS" />}
  </Pressable>
);

type LabelledActionCardProps = Omit<BaseActionCardProps, 'children'> & LabelWithIconProps;

export const LabelledActionCard = ({
  iconName,
  label,
  color = 'FONT_HIGH_EMPHASIS',
  numberOfLines,
  selectable,
  ...card
}: LabelledActionCardProps) => (
  <BaseActionCard {...card}>
    <LabelWithIcon
      iconName={iconName}
      label={label}
      color={color}
      numberOfLines={numberOfLines}
      selectable={selectable}
    />
  </BaseActionCard>
);

type SummarizedActionCardProps = ActionCardProps & {
  label: string;
  /** The value that the card leads to. */
  summary?: string;
  numberOfLines?: number;
  selectable?: boolean;
};

export function SummarizedActionCard({
  label,
  summary,
  numberOfLines,
  selectable = false,
  accessibilityLabel = label,
  ...card
}: SummarizedActionCardProps) {
  // Who needs large texts needs them whole: the summary then goes below its label.
  const isEnlarged = useFontScale() > 1;
  const lines = numberOfLines ?? (isEnlarged ? undefined : 1);
  return (
    <BaseActionCard accessibilityLabel={accessibilityLabel} accessibilityValue={summary} {...card}>
      <View style={[styles.summarized, isEnlarged && styles.wrapping]}>
        <Text numberOfLines={lines} selectable={selectable} style={styles.label}>
          {label}
        </Text>
        {summary ? (
          <Text color="FONT_LOW_EMPHASIS" numberOfLines={lines} selectable={selectable} style={styles.summary}>
            {summary}
          </Text>
        ) : null}
      </View>
    </BaseActionCard>
  );
}

const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    minHeight: PixelSize.S40,
    paddingVertical: Spacing.S12,
  },
  content: { flexGrow: 1, flexShrink: 1 },
  summarized: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  wrapping: { flexWrap: 'wrap', rowGap: Spacing.NONE },
  // The summary gives way first, and the label only to the edge of the card.
  label: { flexGrow: 1, flexShrink: 0, maxWidth: '100%' },
  summary: { flexGrow: 0, flexShrink: 1 },
});
