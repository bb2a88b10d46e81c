import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Spacing, ZInput } from 'shared/uiKit';
import {
  OTHER_COMPANY_INDUSTRY_IDENTIFIER,
  OTHER_USER_JOB_IDENTIFIER,
  poolCompanyIndustries,
  poolCompanySizes,
  userJobs,
} from './choices';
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

export const OwnWords = ({ label, text, setText }: OwnWordsProps) => (
  <ZInput label={label} value={text} onChangeText={setText} style={styles.ownWords} />
);

const jobs = [...userJobs, OTHER_USER_JOB_IDENTIFIER];

export function AskUserJobForm({ selected, setSelected, other, setOther }: OpenFormProps) {
  const { t } = useTranslation();
  return (
    <View style={styles.form}>
      {/* Only the list gives way to the keyboard: the field below stays in sight. */}
      <ScrollView style={styles.list} keyboardShouldPersistTaps="handled" bounces={false}>
        <SingleChoice
          disableScroll
          choices={jobs}
          textPrefix="userJob.jobs"
          selected={selected}
          setSelected={setSelected}
        />
      </ScrollView>
      {selected === OTHER_USER_JOB_IDENTIFIER && (
        <OwnWords label={t('userJob.fillYourJob')} text={other} setText={setOther} />
      )}
    </View>
  );
}

const industries = [...poolCompanyIndustries, OTHER_COMPANY_INDUSTRY_IDENTIFIER];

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
      {selected === OTHER_COMPANY_INDUSTRY_IDENTIFIER && (
        <OwnWords label={t('poolCompanyIndustry.fillYourCompanyIndustry')} text={other} setText={setOther} />
      )}
    </View>
  );
}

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

const styles = StyleSheet.create({
  form: { flexShrink: 1 },
  list: { flexGrow: 0, flexShrink: 1 },
  ownWords: { marginTop: Spacing.S12 },
});
