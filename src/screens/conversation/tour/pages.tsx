import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle } from 'react-native-reanimated';
import { Button, FadeIn, ScrollView, Spacing, Text } from 'shared/uiKit';
import { usePresence } from 'shared/uiKit/motion/usePresence';

const sliding = { duration: 250, easing: Easing.out(Easing.quad) };

type SlidingPageProps = {
  isCurrent: boolean;
  /** Is there from the start. */
  isFirst: boolean;
  children: ReactNode;
};

/** Comes from the right, and leaves to the left. */
export function SlidingPage({ isCurrent, isFirst, children }: SlidingPageProps) {
  const { width } = useWindowDimensions();
  const { isDrawn, progress } = usePresence({ open: isCurrent, timing: sliding, isInitiallyThere: isFirst });
  const side = isCurrent ? width : -width;
  const style = useAnimatedStyle(() => ({ transform: [{ translateX: (1 - progress.get()) * side }] }));
  if (!isDrawn) return null;
  return (
    // It stays in place while its content leaves: a second tap on its button would press what is pointed at next.
    <View pointerEvents={isCurrent ? 'box-none' : 'box-only'} aria-hidden={!isCurrent} style={StyleSheet.absoluteFill}>
      <Animated.View pointerEvents="box-none" style={[styles.fill, style]}>
        {children}
      </Animated.View>
    </View>
  );
}

function ContentText({ textKey }: { textKey: string }) {
  const { t } = useTranslation();
  return (
    <Text size="H1" weight="bold" color="WHITE" style={styles.text}>
      {t(textKey)}
    </Text>
  );
}

/** Says what to press. The presses go through it. */
export const PointerPage = ({ textKey }: { textKey: string }) => (
  <View style={styles.pointer}>
    <ContentText textKey={textKey} />
  </View>
);

type ExplanationPageProps = {
  textKey: string;
  buttonKey: string;
  onNext: () => void;
  children: ReactNode;
};

/** Explains what was pressed, until its button is. Large texts on a small phone are scrolled. */
export function ExplanationPage({ textKey, buttonKey, onNext, children }: ExplanationPageProps) {
  const { t } = useTranslation();
  return (
    <FadeIn visible style={styles.fill}>
      <ScrollView contentContainerStyle={styles.explanation}>
        <ContentText textKey={textKey} />
        {children}
        <Button variant="SECONDARY" text={t(buttonKey)} onPress={onNext} />
      </ScrollView>
    </FadeIn>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  pointer: { flex: 1, justifyContent: 'center', padding: Spacing.S16, pointerEvents: 'none' },
  explanation: { flexGrow: 1, justifyContent: 'center', gap: Spacing.S24, padding: Spacing.S16 },
  text: { textAlign: 'center' },
});
