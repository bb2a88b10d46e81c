/*
 * Opens the photo editor on a downloaded picture and writes down how the session ended. The caller
 * fetches the photo into a temporary file, hands its path to edit, and then waits for onDone or
 * onCancel. The outcome text is empty while editing, and afterwards holds either the path of the
 * file or the word cancelled.
 */
import { configureStore } from '@reduxjs/toolkit';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Provider } from 'react-redux';
import { usePhotoEditor } from 'shared/components/photoEditor';
import { fileAllocator } from 'shared/core/files';
import { alertReducers } from 'shared/core/modules/alert';
import { appReducers } from 'shared/core/modules/app';
import { draftReducer } from 'shared/core/modules/draft';
import { userReducers } from 'shared/core/modules/user';
import { AppToast, Button, PortalHost, PortalProvider, Text, TextInput } from 'shared/uiKit';

/**
 * Created once for the module, so its state survives when the story is mounted again.
 */
const store = configureStore({
  reducer: { alert: alertReducers, app: appReducers, draft: draftReducer, user: userReducers },
});

/** The photo comes from whoever answers this address. */
const photo = `${location.origin}/storage/photo.jpg`;

function Caller() {
  const [outcome, setOutcome] = useState('');
  const { edit, element } = usePhotoEditor();
  async function open(): Promise<void> {
    // Cleared before the download, so the result of an earlier session cannot be taken for the new
    // one.
    setOutcome('');
    const path = await fileAllocator.temporaryFromRemotePath(photo);
    // The same path is the source of the edit and, in onDone, the destination of the result.
    edit(path, {
      async onDone(edited) {
        // Awaited before the path is shown: once the outcome appears, the move has finished. If
        // the move fails, the outcome stays empty.
        await fileAllocator.move(edited, path, { name: 'gallery' });
        setOutcome(path);
      },
      onCancel: () => setOutcome('cancelled'),
    });
  }
  return (
    <View style={styles.caller}>
      <TextInput accessibilityLabel="caption" />
      <Button id="edit" text="Edit the photo" onPress={() => void open()} />
      <Text id="outcome">{outcome}</Text>
      {element}
    </View>
  );
}

/** Has a portal host of its own, where the editor finds the store. */
const Editor = () => (
  <Provider store={store}>
    <PortalProvider>
      <Caller />
      <PortalHost />
    </PortalProvider>
    <AppToast />
  </Provider>
);

export const stories = { editor: Editor };

const styles = StyleSheet.create({ caller: { flex: 1, gap: 12, padding: 16 } });
