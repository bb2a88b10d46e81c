import { useEffect, useMemo, useRef, useState } from 'react';
import { type ScrollViewProps, StyleSheet, View } from 'react-native';
import { KeyboardAvoidingView } from 'shared/uiKit';
import { keyboard } from 'shared/uiKit/phone/keyboard';
import { SectionScrollView } from 'shared/uiKit/phone/SectionScrollView';
import { KeyboardAwareScrollViewContext } from './context';

/**
 * For forms: it ends above the keyboard, and shows the field that is being written into. Where it begins on the screen it
 * finds out by itself, so it stands below any header.
 */
export function KeyboardAwareScrollView({ style, ...props }: ScrollViewProps) {
  const frame = useRef<View>(null);
  const [top, setTop] = useState(0);
  useEffect(() => keyboard.subscribe(keyboard.revealField), []);
  const context = useMemo(() => ({ update: () => keyboard.revealField() }), []);
  return (
    <View
      ref={frame}
      style={[styles.fill, style]}
      onLayout={() => frame.current?.measureInWindow((_x, y) => setTop(Math.max(y, 0)))}
    >
      <KeyboardAvoidingView style={styles.fill} keyboardVerticalOffset={top}>
        <KeyboardAwareScrollViewContext value={context}>
          <SectionScrollView keyboardShouldPersistTaps="handled" {...props} />
        </KeyboardAwareScrollViewContext>
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
