/*
 * Holds the second half of each tour stage: a text, something to look at and a button that calls
 * onNext. The layout, scrolling and fading in are left to ExplanationPage, so the steps differ in
 * their texts and in what they put between text and button.
 */
import type { ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { SvgProps } from 'react-native-svg';
import { OnboardingComputer } from 'shared/assets/images/OnboardingComputer';
import { OnboardingGeolocation } from 'shared/assets/images/OnboardingGeolocation';
import { ActionCard } from 'shared/components/actionCard';
import { Color, Radius, Spacing } from 'shared/uiKit';
import { ExplanationPage } from '../pages';

/** As wide as the page, but leaves room for text and button on a phone that is held sideways. */
function Illustration({ Picture }: { Picture: ComponentType<SvgProps> }) {
  const { height } = useWindowDimensions();
  // The height follows from the aspect ratio of 1.6. On a window 360 high the width ends at 288
  // and the picture is 180 high, half the window. On one 400 wide and 800 high the limit is 640,
  // so the full width of the page counts.
  return <Picture style={[styles.illustration, { maxWidth: 0.8 * height }]} />;
}

type StepProps = { onNext: () => void };

export const GeolocationStep = ({ onNext }: StepProps) => (
  <ExplanationPage
    textKey="conversationOnboarding.geolocation.content"
    buttonKey="conversationOnboarding.geolocation.next"
    onNext={onNext}
  >
    <Illustration Picture={OnboardingGeolocation} />
  </ExplanationPage>
);

/**
 * Each name is both the React key and the end of a translation key, so a new one needs its text
 * under conversationOnboarding.schemaLibrary.
 */
const templates = ['card1', 'card2', 'card3', 'card4', 'card5'] as const;

/**
 * The cards are samples to look at: they are disabled and have no press handler, so the button is
 * the one way on.
 */
export function SchemaLibraryStep({ onNext }: StepProps) {
  const { t } = useTranslation();
  return (
    <ExplanationPage
      textKey="conversationOnboarding.schemaLibrary.content"
      buttonKey="conversationOnboarding.schemaLibrary.next"
      onNext={onNext}
    >
      <View style={styles.library}>
        {templates.map((template) => (
          <ActionCard key={template} text={t(`conversationOnboarding.schemaLibrary.${template}`)} disabled />
        ))}
      </View>
    </ExplanationPage>
  );
}

export const DirectoriesStep = ({ onNext }: StepProps) => (
  <ExplanationPage
    textKey="conversationOnboarding.directories.content"
    buttonKey="conversationOnboarding.directories.next"
    onNext={onNext}
  >
    <Illustration Picture={OnboardingComputer} />
  </ExplanationPage>
);

const styles = StyleSheet.create({
  illustration: { width: '100%', alignSelf: 'center', aspectRatio: 320 / 200 },
  library: {
    paddingVertical: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    borderRadius: Radius.SMALL,
    backgroundColor: Color.WHITE,
  },
});
