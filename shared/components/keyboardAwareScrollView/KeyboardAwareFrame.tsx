import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { KeyboardAvoidingView } from 'shared/uiKit';
import { keyboard } from 'shared/uiKit/phone/keyboard';
import { KeyboardAwareScrollViewContext } from './context';

type KeyboardAwareFrameProps = {
  /** Between the keyboard and the field that is being written into. */
  space?: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * Ends above the keyboard, and has what scrolls inside show the field that is being written into. Where it begins on the
 * screen it finds out by itself, so it stands below any header.
 */
export function KeyboardAwareFrame({ space = 0, style, children }: KeyboardAwareFrameProps) {
  const frame = useRef<View>(null);
  const [top, setTop] = useState(0);
  const context = useMemo(() => ({ update: () => keyboard.revealField(space) }), [space]);
  useEffect(() => keyboard.subscribe(context.update), [context]);
  return (
    <View
      ref={frame}
      style={[styles.fill, style]}
      onLayout={() => frame.current?.measureInWindow((_x, y) => setTop(Math.max(y, 0)))}
    >
      <KeyboardAvoidingView style={styles.fill} keyboardVerticalOffset={top + space}>
        <KeyboardAwareScrollViewContext value={context}>{children}</KeyboardAwareScrollViewContext>
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
