/*
 * Draws the questions about a person and their company as single-choice lists whose state belongs
 * to the caller. Identifiers go in and out through selected and setSelected. Three of the forms
 * add an 'other' row and, once it is chosen, a field for the person's own words. The job and
 * source forms share a layout that scrolls only its list, the industry form leaves scrolling to
 * its parent, and the size form lets SingleChoice scroll.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Spacing, ZInput } from 'shared/uiKit';
import { OTHER_ANSWER, poolAcquisitionSources, poolCompanyIndustries, poolCompanySizes, userJobs } from './choices';
import { SingleChoice } from './SingleChoice';

type OpenFormProps = {
  /** Empty before the first choice. */
  selected: string;
  setSelected: (choice: string) => void;
  /** The person's own words. They stay when another answer is chosen. */
  other: string;
  setOther: (text: string) => void;
};

type OwnWordsProps = { label: string; text: string; setText: (text: string) => void };

const OwnWords = ({ label, text, setText }: OwnWordsProps) => (
  <ZInput label={label} value={text} onChangeText={setText} style={styles.ownWords} />
);

type LongFormProps = OpenFormProps & { choices: readonly string[]; textPrefix: string; ownWordsLabel: string };

/** Only the list gives way to the keyboard: the field below stays in sight. */
function LongForm({ choices, textPrefix, ownWordsLabel, selected, setSelected, other, setOther }: LongFormProps) {
  const list = useRef<ScrollView>(null);
  // Decides both whether the field is drawn and whether a new layout scrolls the list. With a
  // listed answer the list stays where the person left it.
  const isOther = selected === OTHER_ANSWER;
  // The last row is the chosen one, and the field and the keyboard take its room.
  const keepOtherInSight = () => isOther && list.current?.scrollToEnd({ animated: false });
  return (
    <View style={styles.form}>
      <ScrollView
        ref={list}
        style={styles.list}
        keyboardShouldPersistTaps="handled"
        bounces={false}
        onLayout={keepOtherInSight}
      >
        <SingleChoice
          disableScroll
          choices={choices}
          textPrefix={textPrefix}
          selected={selected}
          setSelected={setSelected}
        />
      </ScrollView>
      {isOther && <OwnWords label={ownWordsLabel} text={other} setText={setOther} />}
    </View>
  );
}

/**
 * Built once, outside the component, so the array stays the same between renders. 'other' must
 * come last, because LongForm scrolls to the end to show it.
 */
const jobs = [...userJobs, OTHER_ANSWER];

export function AskUserJobForm(props: OpenFormProps) {
  const { t } = useTranslation();
  return <LongForm {...props} choices={jobs} textPrefix="userJob.jobs" ownWordsLabel={t('userJob.fillYourJob')} />;
}

const acquisitionSources = [...poolAcquisitionSources, OTHER_ANSWER];

export function AskPoolAcquisitionSourceForm(props: OpenFormProps) {
  const { t } = useTranslation();
  const ownWordsLabel = t('poolAcquisitionSource.fillYourAcquisitionSource');
  return (
    <LongForm
      {...props}
      choices={acquisitionSources}
      textPrefix="poolAcquisitionSource.choices"
      ownWordsLabel={ownWordsLabel}
    />
  );
}

const industries = [...poolCompanyIndustries, OTHER_ANSWER];

/**
 * Has no ScrollView of its own, so the list and the field move together in whatever the parent
 * scrolls.
 */
export function AskPoolCompanyIndustryForm({ selected, setSelected, other, setOther }: OpenFormProps) {
  const { t } = useTranslation();
  return (
    <View>
      <SingleChoice
        disableScroll
        choices={industries}
        textPrefix="poolCompanyIndustry.choices"
        selected={selected}
        setSelected={setSelected}
      />
      {selected === OTHER_ANSWER && (
        <OwnWords label={t('poolCompanyIndustry.fillYourCompanyIndustry')} text={other} setText={setOther} />
      )}
    </View>
  );
}

/**
 * The size is undefined before the first choice, where the other forms have an empty string.
 */
type AskPoolCompanySizeFormProps = { selected: string | undefined; setSelected: (size: string) => void };

/** Needs a definite height: its list scrolls. */
export const AskPoolCompanySizeForm = ({ selected, setSelected }: AskPoolCompanySizeFormProps) => (
  <SingleChoice
    choices={poolCompanySizes}
    textPrefix="poolCompanySize.choices"
    selected={selected}
    setSelected={setSelected}
  />
);

/**
 * The list is as tall as its rows until room runs out, then it shrinks and scrolls. Both it and
 * the form need flexShrink for that.
 */
const styles = StyleSheet.create({
  form: { flexShrink: 1 },
  list: { flexGrow: 0, flexShrink: 1 },
  ownWords: { marginTop: Spacing.S12 },
});
