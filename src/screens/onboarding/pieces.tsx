import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AuthScreenTitle, AuthScreenWrapper, useBackSignout } from 'shared/components/auth';
import { Spacing } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';

/** A step that must be taken: the only other way out of it is signing out. */
export const createStepScreen = (
  Step: ComponentType,
  NavigationOptions: ScreenRecord['NavigationOptions'],
): ScreenRecord => ({
  Component: function StepScreen() {
    useBackSignout();
    return (
      <AuthScreenWrapper>
        <Step />
      </AuthScreenWrapper>
    );
  },
  NavigationOptions,
});

type QuestionProps = { title: string; children: ReactNode; footer: ReactNode };

/** A question whose answers scroll by themselves where there is too little room. */
export const Question = ({ title, children, footer }: QuestionProps) => (
  <View style={styles.question}>
    <AuthScreenTitle>{title}</AuthScreenTitle>
    <View style={styles.answers}>{children}</View>
    <View style={styles.footer}>{footer}</View>
  </View>
);

const styles = StyleSheet.create({
  question: { flex: 1, paddingTop: Spacing.S8 },
  answers: { flex: 1 },
  footer: { paddingTop: Spacing.S12 },
});
