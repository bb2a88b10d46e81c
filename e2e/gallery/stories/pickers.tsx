/*
 * Puts the colour picker, two file droppers and an item selector on one screen and shows what was
 * picked last. Colour has a state of its own, while the droppers and the selector write to the
 * same choice, so the latest one replaces the earlier. The text reads, for example, "#EC5F4F
 * camera" after the camera has been chosen.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { Button, ExpandableColorPicker, FileDropperPicker, ItemSelector, Pressable, Text } from 'shared/uiKit';

function Pickers() {
  const { t } = useTranslation();
  const [color, setColor] = useState('#EC5F4F');
  const [choice, setChoice] = useState('');
  // The buttons open the pickers through these refs; before mounting they are null, hence the
  // optional calls below.
  const several = useRef<{ openFilePicker(): void }>(null);
  const single = useRef<{ openFilePicker(): void }>(null);
  // Shared by both droppers, so the choice tells which source was taken but not which dropper it
  // came from.
  const handlers = {
    translate: t,
    nativeHandleCameraOpen: () => setChoice('camera'),
    nativeHandleFilePickerOpen: () => setChoice('file'),
  };
  return (
    <View style={{ padding: 16, gap: 24 }}>
      <Text id="choice">{`${color} ${choice}`}</Text>
      <View>
        <ExpandableColorPicker value={color} onChange={setColor} />
      </View>
      <FileDropperPicker ref={several} pickers={['camera', 'gallery', 'file']} {...handlers}>
        <Button id="several" text="Several" onPress={() => several.current?.openFilePicker()} />
      </FileDropperPicker>
      <FileDropperPicker ref={single} pickers="camera" {...handlers}>
        <Button id="single" text="Single" onPress={() => single.current?.openFilePicker()} />
      </FileDropperPicker>
      <ItemSelector
        as={<Text id="items">Emojis</Text>}
        items={['🏗️', '🚧', '🧱']}
        renderItem={(emoji, close) => (
          <Pressable
            style={{ padding: 16 }}
            onPress={() => {
              // The selector hands over its close function, and this handler calls it once the
              // choice is stored.
              setChoice(emoji);
              close();
            }}
          >
            <Text size={32}>{emoji}</Text>
          </Pressable>
        )}
      />
    </View>
  );
}

export const stories = { pickers: Pickers };
