import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { dismissNativeKeyboard } from '../hooks';
import { Icon } from '../icons';
import { dimmedWhilePressed, Pressable } from '../pressable';

type EditButtonProps = { isFocused: boolean; error: boolean; onFocusField: () => void; testID?: string };

function getLook({ isFocused, error }: Pick<EditButtonProps, 'isFocused' | 'error'>) {
  if (!isFocused) return { name: 'edit-02', color: 'FONT_LOW_EMPHASIS' };
  return error ? { name: 'x-close', color: 'FONT_LOW_EMPHASIS' } : { name: 'check', color: 'BLUE_AZURE' };
}

/** Begins and ends the writing in a field. */
export function EditButton({ isFocused, error, onFocusField, testID }: EditButtonProps) {
  const { t } = useTranslation();
  // The press itself may take the focus away: what counts is how it was when the finger came down.
  const wasFocused = useRef(false);
  return (
    <Pressable
      accessibilityLabel={t('edit')}
      style={dimmedWhilePressed(styles.button)}
      onPressIn={() => {
        wasFocused.current = isFocused;
      }}
      onPress={() => (wasFocused.current ? dismissNativeKeyboard() : onFocusField())}
    >
      <View testID={testID} nativeID={testID}>
        <Icon {...getLook({ isFocused, error })} size="MEDIUM" />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({ button: { justifyContent: 'center', paddingRight: 12, paddingLeft: 7 } });
