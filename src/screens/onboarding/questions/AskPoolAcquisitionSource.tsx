import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet } from 'react-native';
import { OwnWords, SingleChoice } from 'shared/components/workspace';
import { useTrackEventOnce } from 'shared/core/modules/tracking';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button } from 'shared/uiKit';
import { createStepScreen, Question } from '../pieces';
import { CreatePoolStepperHeader } from '../stepper/CreatePoolStepperHeader';
import { usePoolAcquisitionSource } from './usePoolAnswer';

export const poolAcquisitionSources = [
  'wordOfMouth',
  'linkedin',
  'facebook',
  'instagram',
  'youtube',
  'google',
  'newspapers',
  'tiktok',
] as const;

const OTHER = 'other';
const choices = [...poolAcquisitionSources, OTHER];

/** Answers in people's own words come back marked. */
export const isOtherAcquisitionSource = (source: string): boolean => source.startsWith('other:');

export function AskPoolAcquisitionSource() {
  const { t } = useTranslation();
  const [selected, setSelected] = useState('');
  const [other, setOther] = useState('');
  const { isLoading, setPoolAcquisitionSource } = usePoolAcquisitionSource();
  useTrackEventOnce({ eventName: 'Onboarding Need To Select Acquisition Source' });

  const submit = () => {
    const acquisitionSource = selected === OTHER ? other : selected;
    void setPoolAcquisitionSource(acquisitionSource);
    trackEvent({ eventName: 'Onboarding Selected Acquisition Source', acquisitionSource });
  };
  return (
    <Question
      title={t('poolAcquisitionSource.howDidYouKnowUs')}
      // Nobody has to say more than "other".
      footer={<Button text={t('next')} disabled={!selected} loading={isLoading} onPress={submit} />}
    >
      <ScrollView style={styles.list} keyboardShouldPersistTaps="handled" bounces={false}>
        <SingleChoice
          disableScroll
          choices={choices}
          textPrefix="poolAcquisitionSource.choices"
          selected={selected}
          setSelected={setSelected}
        />
      </ScrollView>
      {selected === OTHER && (
        <OwnWords label={t('poolAcquisitionSource.fillYourAcquisitionSource')} text={other} setText={setOther} />
      )}
    </Question>
  );
}

export const AskPoolAcquisitionSourceScreen = createStepScreen(AskPoolAcquisitionSource, {
  header: () => <CreatePoolStepperHeader />,
});

const styles = StyleSheet.create({ list: { flexGrow: 0, flexShrink: 1 } });
