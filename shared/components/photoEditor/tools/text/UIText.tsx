import { useEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { KeyboardAvoidingView, Pressable, TextInputWithAutoSize } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';
import type { FieldHandle } from 'shared/uiKit/textInput';
import { TextButton, useCustomToolHeader, useHideFooter } from '../../chrome';
import { buildBackgroundStyle, buildTextStyle, LAYOUT_WIDTH, TEXT_BACKGROUND_PADDING } from './look';
import type { Text } from './Text';

/** The input of a text, over the canvas. There is nothing else to be done until it's answered. */
export function UIText({ instance }: { instance: Text }) {
  const { t } = useTranslation();
  const field = useRef<FieldHandle>(null);
  const [value, setValue] = useState(instance.engine.writing?.text ?? instance.text);
  const [input, setInput] = useState({ x: 0, y: 0, width: 0 });
  const { width } = useWindowDimensions();
  // Of a line too long for the screen, the end stays in sight: there somebody writes.
  const shift = Math.min(0, width - input.width) / 2;
  const latest = useLatest({ instance, value, place: { x: input.x + shift, y: input.y } });

  // A browser would begin before the first letter of a text that is there already.
  useEffect(() => {
    const end = latest.current.value.length;
    field.current?.setSelection(end, end);
  }, [latest]);

  const actions = useMemo(
    () => ({
      cancel: () => latest.current.instance.delete(),
      validate: () => latest.current.instance.onValue(latest.current.place, latest.current.value),
    }),
    [latest],
  );
  const header = useMemo(
    () => (
      <View style={styles.header}>
        <TextButton transparent label={t('cancel')} onPress={actions.cancel} />
        <TextButton transparent label={t('validate')} onPress={actions.validate} />
      </View>
    ),
    [t, actions],
  );
  useCustomToolHeader(header, true);
  useHideFooter(true);
  return (
    <KeyboardAvoidingView style={styles.layer}>
      <Pressable accessibilityLabel="exit edit mode" style={StyleSheet.absoluteFill} onPress={actions.validate} />
      <View style={styles.middle} pointerEvents="box-none">
        <TextInputWithAutoSize
          ref={field}
          autoFocus
          accessibilityLabel="add a text"
          returnKeyType="default"
          allowFontScaling={false}
          value={value}
          onChangeText={(text) => {
            setValue(text);
            instance.type(text);
          }}
          containerStyle={buildBackgroundStyle(instance.storage)}
          inputStyle={[buildTextStyle(instance.storage), styles.input]}
          autoSizeWrapperProps={{
            style: { transform: [{ translateX: shift }] },
            onLayout: ({ nativeEvent: { layout } }) => setInput({ ...layout, x: layout.x - LAYOUT_WIDTH / 2 }),
          }}
        />
      </View>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  header: { flex: 1, flexDirection: 'row', justifyContent: 'space-between' },
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  // Wider than the screen, so that long lines don't break.
  middle: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    marginHorizontal: -LAYOUT_WIDTH / 2,
    padding: TEXT_BACKGROUND_PADDING,
  },
  // Room for the cursor of an empty one.
  input: { minWidth: 2 },
});
