import { Image, StyleSheet, View } from 'react-native';
import { Color, HeaderIconButton } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

type PhotoEditorProps = {
  imageUri: string;
  onQuit(): void;
  onValidate(path: string): void;
  /** The portal host that the editor fills. */
  portalHostname?: string;
};

export default function PhotoEditor({ imageUri, onQuit }: PhotoEditorProps) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.editor, { paddingTop: top }]}>
      <HeaderIconButton icon="x-close" accessibilityLabel="close photo editor" onPress={onQuit} />
      <Image source={{ uri: imageUri }} resizeMode="contain" style={styles.photo} />
    </View>
  );
}

const styles = StyleSheet.create({
  editor: { flex: 1, alignItems: 'flex-start', backgroundColor: Color.GREY_JET },
  photo: { flex: 1, width: '100%' },
});
