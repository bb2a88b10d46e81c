import { useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { KeyboardAvoidingView, Portal, Pressable, TextInputWithAutoSize } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';
import { PHOTO_EDITOR_PORTAL_HOSTNAME, TextButton, useCustomToolHeader, useHideFooter } from '../../chrome';
import type { Point } from '../../engine';
import { buildBackgroundStyle, buildTextStyle, LAYOUT_WIDTH, TEXT_BACKGROUND_PADDING } from './look';
import type { Text } from './Text';

/** The input of a text, over the canvas. There is nothing else to be done until it's answered. */
export function UIText({ instance }: { instance: Text }) {
  const { t } = useTranslation();
  const [value, setValue] = useState(instance.text);
  const place = useRef<Point>({ x: 0, y: 0 });
  const latest = useLatest({ instance, value });

  const actions = useMemo(
    () => ({
      cancel: () => latest.current.instance.delete(),
      validate: () => latest.current.instance.onValue(place.current, latest.current.value),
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
    <Portal portalHostname={PHOTO_EDITOR_PORTAL_HOSTNAME}>
      <KeyboardAvoidingView style={styles.layer}>
        <Pressable accessibilityLabel="exit edit mode" style={StyleSheet.absoluteFill} onPress={actions.validate} />
        <View style={styles.middle} pointerEvents="box-none">
          <TextInputWithAutoSize
            autoFocus
            accessibilityLabel="add a text"
            returnKeyType="default"
            allowFontScaling={false}
            value={value}
            onChangeText={setValue}
            containerStyle={buildBackgroundStyle(instance.storage)}
            inputStyle={buildTextStyle(instance.storage)}
            autoSizeWrapperProps={{
              onLayout({ nativeEvent: { layout } }) {
                place.current = { x: layout.x - LAYOUT_WIDTH / 2, y: layout.y };
              },
            }}
          />
        </View>
      </KeyboardAvoidingView>
    </Portal>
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
});
