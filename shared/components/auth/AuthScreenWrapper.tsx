import { HeaderHeightContext } from '@react-navigation/elements';
import { type ReactNode, useContext, useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Color, type ColorValue, KeyboardAvoidingView, resolveColor, Spacing } from 'shared/uiKit';
import { dismissNativeKeyboard, useKeyboardState, useMaxSafeAreaInsets, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepFocus } from 'shared/uiKit/textInput';

type AuthScreenWrapperProps = {
  children: ReactNode;
  backgroundColor?: ColorValue;
  /** Keeps the content clear of the status bar, which no header covers. */
  hasNoHeader?: boolean;
};

/** The frame of the sign-in and onboarding screens. A press beside the controls puts the keyboard away. */
export function AuthScreenWrapper({
  children,
  backgroundColor = Color.WHITE,
  hasNoHeader = false,
}: AuthScreenWrapperProps) {
  const [isKeyboardShown] = useKeyboardState();
  const { top } = useSafeAreaInsets();
  const { bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S24 });
  const headerHeight = useContext(HeaderHeightContext) ?? 0;
  return (
    <Pressable
      accessible={false}
      role="presentation"
      focusable={false}
      style={[styles.screen, { backgroundColor: resolveColor(backgroundColor) }]}
      // Taken away rather than disabled: that would make all that is inside count as disabled too.
      onPress={isKeyboardShown ? dismissNativeKeyboard : undefined}
    >
      <KeyboardAvoidingView
        {...keepFocus}
        keyboardVerticalOffset={headerHeight + Spacing.S16}
        style={[styles.content, { marginBottom: bottom }, hasNoHeader && { marginTop: top + Spacing.S24 }]}
      >
        {children}
      </KeyboardAvoidingView>
    </Pressable>
  );
}

type AuthScreenContentProps = {
  children: ReactNode;
  /** What a person presses to go on. It stays in sight above the keyboard, whatever the rest needs. */
  footer: ReactNode;
};

/** One question and the way on. On a small phone the question scrolls. */
export function AuthScreenContent({ children, footer }: AuthScreenContentProps) {
  const scrollView = useRef<ScrollView>(null);
  const lastHeight = useRef(Number.POSITIVE_INFINITY);
  // What comes later is about the answer: what is wrong with it, or a field for more.
  const showWhatCame = (_width: number, height: number) => {
    if (height > lastHeight.current) scrollView.current?.scrollToEnd();
    lastHeight.current = height;
  };
  return (
    <>
      <ScrollView
        ref={scrollView}
        style={styles.question}
        contentContainerStyle={styles.questionContent}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        bounces={false}
        onContentSizeChange={showWhatCame}
      >
        {children}
      </ScrollView>
      <View style={styles.footer}>{footer}</View>
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { flex: 1, marginHorizontal: Spacing.S16 },
  question: { flex: 1 },
  questionContent: { flexGrow: 1, paddingTop: Spacing.S8 },
  footer: { gap: Spacing.S12, paddingTop: Spacing.S12 },
});
