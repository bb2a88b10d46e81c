/*
 * Saves what people have typed into a record that disappears under their hands. useWrittenAnswers
 * collects the text of each changed field while the record is open, and LostAnswers lists the
 * result with a button that copies all of it. The collecting has to run from the start, because
 * the card can only show what was noted before the record went.
 */
import { sharing } from 'platform/sharing';
import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { ModularRecordChange } from 'shared/components/modular/details';
import { Button, ColorStyle, Radius, Spacing, Text } from 'shared/uiKit';

/** By column key. */
type WrittenAnswers = Readonly<Record<string, { label: string; text: string }>>;

/** Remembers what somebody writes into the fields of a record while it's open. */
export function useWrittenAnswers() {
  const [answers, setAnswers] = useState<WrittenAnswers>({});
  const noteAnswer = useCallback(({ column, value }: ModularRecordChange) => {
    // Only values that read as text are worth giving back; objects, lists and booleans are passed
    // over.
    if (typeof value !== 'string' && typeof value !== 'number') return;
    // One entry per column: typing 4 and then 42 leaves just "42", in the place the column already
    // had. Building on the previous state lets noteAnswer stay the same function across renders.
    setAnswers((before) => ({ ...before, [column.key]: { label: column.name, text: String(value) } }));
  }, []);
  // A field emptied again stays in the state as an empty text and is left out here. A zero has
  // become "0" by then and is kept.
  return { answers: Object.values(answers).filter(({ text }) => text !== ''), noteAnswer };
}

type LostAnswersProps = { answers: ReturnType<typeof useWrittenAnswers>['answers'] };

/** For people whose record a colleague has deleted while they wrote: their words are still theirs. */
export function LostAnswers({ answers }: LostAnswersProps) {
  const { t } = useTranslation();
  const [isCopied, setCopied] = useState(false);
  if (answers.length === 0) return null;
  // Puts one answer on each line, such as "Room: Kitchen" followed by "Doors: 2". The button says
  // copied only when the clipboard has taken the text; a failure is logged and the label stays.
  const copy = () =>
    sharing
      .copyToClipboard(answers.map(({ label, text }) => `${label}: ${text}`).join('\n'))
      .then(() => setCopied(true), console.error);
  return (
    <View style={styles.card}>
      <Text weight="bold">{t('modularFolderLostAnswers')}</Text>
      <ScrollView style={styles.answers}>
        {answers.map(({ label, text }) => (
          <View key={label} style={styles.answer}>
            <Text size="SMALL" color="FONT_LOW_EMPHASIS">
              {label}
            </Text>
            <Text selectable>{text}</Text>
          </View>
        ))}
      </ScrollView>
      <Button variant="SECONDARY" text={t(isCopied ? 'copied' : 'copy')} onPress={copy} />
    </View>
  );
}

/**
 * The card may shrink and the answers scroll inside it, so a long list doesn't push the copy
 * button out of the card.
 */
const styles = StyleSheet.create({
  card: {
    alignSelf: 'stretch',
    flexShrink: 1,
    padding: Spacing.S16,
    gap: Spacing.S8,
    borderRadius: Radius.MEDIUM,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  answers: { flexGrow: 0 },
  answer: { paddingBottom: Spacing.S8 },
});
