/*
 * Draws a palette as lines of round radio buttons that fit the space at hand. An empty View
 * reports the width, buildColorGrid turns it into lines and a margin, and a ColorLine draws each
 * of them. The first line holds the toggle and stays in view; the others sit in a Collapsible that
 * the toggle opens. The chosen colour lives with the caller: a press goes out through onChange and
 * has to come back as value.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useWidthMeasurer } from '../carousel';
import { useBooleanState } from '../hooks';
import { Icon } from '../icons';
import { Collapsible } from '../motion';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { Color, ColorStyle, PixelSize, Radius, ZColors } from '../theme';
import { buildColorGrid, COLOR_DOT_SIZE, TOGGLE } from './colorGrid';

type ColorLineProps = {
  /** One of them may be the toggle. */
  colors: readonly string[];
  /**
   * Compared with === to each colour, so the same colour written another way, such as in other
   * letter case, gets no mark.
   */
  value: string;
  onChange: (color: string) => void;
  toggleOpen: () => void;
  isOpen: boolean;
  /** On both sides of each colour, but for the ends of the line. */
  margin: number;
};

/**
 * The gap is twice the margin and hitSlop is the margin, so the touch areas of neighbours meet in
 * the middle without overlapping. In 320 pixels ten dots of 24 leave 80 for nine gaps: a gap of
 * 8.9 and a margin of 4.4.
 */
function ColorLine({ colors, value, onChange, toggleOpen, isOpen, margin }: ColorLineProps) {
  const { t } = useTranslation();
  return (
    <View style={[styles.line, { gap: margin * 2 }]}>
      {colors.map((color) =>
        color === TOGGLE ? (
          <Pressable
            key={color}
            accessibilityLabel={t('moreOptions')}
            aria-expanded={isOpen}
            hitSlop={margin}
            style={dimmedWhilePressed([styles.dot, styles.toggle])}
            onPress={toggleOpen}
          >
            <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size="SMALL" />
          </Pressable>
        ) : (
          <Pressable
            key={color}
            role="radio"
            aria-checked={color === value}
            accessibilityLabel={color}
            hitSlop={margin}
            style={dimmedWhilePressed([styles.dot, { backgroundColor: color }])}
            onPress={() => onChange(color)}
          >
            {color === value && <View style={styles.mark} />}
          </Pressable>
        ),
      )}
    </View>
  );
}

type ExpandableColorPickerProps = { value: string; onChange: (color: string) => void };

/** The palette, as much of it as one line holds. A button shows the rest. */
export function ExpandableColorPicker({ value, onChange }: ExpandableColorPickerProps) {
  // Until the width is known, -1 holds back the lines. The measuring View stands outside that
  // condition, or there would never be a width.
  const [width, measure] = useWidthMeasurer(-1);
  const [isOpen, open, close] = useBooleanState();
  const { lines, margin } = useMemo(() => buildColorGrid(ZColors.Colors, width), [width]);
  const [firstLine = [], ...furtherLines] = lines;
  const lineProps = { value, onChange, isOpen, margin, toggleOpen: isOpen ? close : open };
  return (
    <>
      <View onLayout={measure} />
      {width >= 0 && (
        <View style={{ maxWidth: width, overflow: 'hidden' }}>
          <ColorLine colors={firstLine} {...lineProps} />
          <Collapsible open={isOpen}>
            {furtherLines.map((colors) => (
              <View key={colors[0]} style={{ marginTop: margin * 2 }}>
                <ColorLine colors={colors} {...lineProps} />
              </View>
            ))}
          </Collapsible>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row' },
  dot: {
    width: COLOR_DOT_SIZE,
    height: COLOR_DOT_SIZE,
    borderRadius: Radius.MAXIMUM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  toggle: { backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  mark: { width: PixelSize.S8, height: PixelSize.S8, borderRadius: Radius.MAXIMUM, backgroundColor: Color.WHITE },
});
