/*
 * Draws a row of the history: the date, an icon with a translated sentence and, if given, an error
 * message. The sentence and the full date are components of their own, so that the sheet with the
 * details can show them in the same way.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pill } from 'shared/components/pills';
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { capitalise } from 'shared/core/runtime/helpers';
import { ColorStyle, type ColorValue, Icon, type IconProps, Spacing, Text, Trans } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';

export type EntrySentence = { i18nKey: string; i18nValues: Readonly<Record<string, string>> };

/**
 * The part of the translation inside a `bold` tag is drawn in bold, so translations have to use
 * that very name.
 */
export const EntryText = ({ i18nKey, i18nValues }: EntrySentence) => (
  <Text style={styles.sentence}>
    <Trans i18nKey={i18nKey} values={i18nValues} components={{ bold: <Text weight="bold" /> }} />
  </Text>
);

/** Enlarged, a date in full needs more than the one line of a pill. */
export function FullDate({ date }: { date: Date }) {
  const text = capitalise(dateFormatter.format(date));
  // The hook is in the condition itself and so runs with every render. At a scale of 1 the date is
  // a pill, at 1.3 a plain text that can wrap.
  return useFontScale() > 1 ? <Text size="SMALL">{text}</Text> : <Pill size="small" icon="calendar" content={text} />;
}

export type EntryLayoutProps = EntrySentence & {
  date: Date;
  iconName: IconProps['name'];
  iconColor: ColorValue;
  /** Says that what the entry is about is no more. */
  errorMessage?: string;
  /** The details have the date in full. */
  hasDetails?: boolean;
};

/** Who did what, and when. */
export function EntryLayout(props: EntryLayoutProps) {
  // What is left over is the sentence, passed on as it is. A new prop of the row has to be named
  // here, or it ends up in `EntryText`.
  const { date, iconName, iconColor, errorMessage, hasDetails = false, ...sentence } = props;
  // Pressing the date swaps the relative label for the full date, and no press brings it back.
  // With `hasDetails` the pill has no handler of its own and this stays false.
  const [isFull, setFull] = useState(false);
  return (
    <View style={styles.entry}>
      <View style={styles.date}>
        {isFull ? (
          <FullDate date={date} />
        ) : (
          <Pill
            size="small"
            icon="calendar"
            content={capitalise(dateFormatter.getRelativeLabel(date, new Date()))}
            onPress={hasDetails ? undefined : () => setFull(true)}
          />
        )}
      </View>
      <View style={styles.line}>
        <Icon name={iconName} color={iconColor} size="MEDIUM" />
        <EntryText {...sentence} />
      </View>
      {errorMessage && (
        <View style={styles.line}>
          <Icon name="alert-circle" color="RED_TOMATO" size="MEDIUM" />
          <Text size="MEDIUM" color="FONT_MEDIUM_EMPHASIS" style={styles.sentence}>
            {errorMessage}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  entry: { padding: Spacing.S16, gap: Spacing.S8, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  date: { flexDirection: 'row' },
  line: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  sentence: { flex: 1 },
});
