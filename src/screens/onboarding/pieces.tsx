import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AuthScreenTitle, useBackSignout } from 'shared/components/auth';
import { Spacing } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { createAuthScreen } from 'src/navigation/createAuthScreen';

/** A step that must be taken: the only other way out of it is signing out. */
export const createStepScreen = (
  Step: ComponentType,
  NavigationOptions: ScreenRecord['NavigationOptions'],
): ScreenRecord => createAuthScreen(Step, { NavigationOptions, useBack: useBackSignout });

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
  footer: { gap: Spacing.S12, paddingTop: Spacing.S12 },
});
