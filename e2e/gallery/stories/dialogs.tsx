/*
 * Shows two dialogs over a screen that writes down what happens to it as words in the text with id
 * log. Each dialog has its own boolean state, so they open and close independently. The short one
 * asks before erasing and leaves entries in the log; the long one holds a field and a text
 * repeated 30 times, and logs nothing.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { TextInput, View } from 'react-native';
import { Button, Text, ZDialog } from 'shared/uiKit';
import { useAndroidBackHandler, useBooleanState } from 'shared/uiKit/hooks';

/** The dialog before something is lost, over a screen that counts the back presses that reach it. */
function EraseDialog() {
  const { t } = useTranslation();
  const [isOpen, open, close] = useBooleanState();
  const [isLongOpen, openLong, closeLong] = useBooleanState();
  const [log, setLog] = useState<readonly string[]>([]);
  // Appends through the updater form, so two notes made in one event are both kept.
  const note = (entry: string) => setLog((entries) => [...entries, entry]);
  useAndroidBackHandler(() => {
    note('back');
    return true;
  });
  // Closes with close and not with onClose below, so this path itself logs 'erased' without
  // 'closed'. Cancel also calls close directly and adds no entry.
  const erase = () => {
    close();
    note('erased');
  };
  return (
    <View style={{ flex: 1, padding: 16, gap: 16 }}>
      <Text id="log">{log.join(' ')}</Text>
      <Button id="open" text={t('signature.viewer.erase')} destructive onPress={open} />
      <Button id="open-long" text="Long" onPress={openLong} />
      <ZDialog
        open={isOpen}
        onClose={() => {
          note('closed');
          close();
        }}
        title={t('signature.eraseDialog.title')}
        content={<Text>{t('signature.eraseDialog.content')}</Text>}
        actions={[
          { text: t('del'), accessibilityLabel: t('del'), destructive: true, onPress: erase },
          { text: t('cancel'), accessibilityLabel: t('cancel'), onPress: close },
        ]}
      />
      <ZDialog
        open={isLongOpen}
        onClose={closeLong}
        title={t('history.seeHistory')}
        subtitle={t('signature.eraseDialog.content')}
        content={
          <View style={{ gap: 16 }}>
            <TextInput testID="field" placeholder={t('search')} style={{ height: 48 }} />
            <Text>{t('signature.eraseDialog.content').repeat(30)}</Text>
          </View>
        }
        actions={[{ text: t('validate'), onPress: closeLong }]}
      />
    </View>
  );
}

export const stories = { erase: EraseDialog };
