import { StyleSheet, View } from 'react-native';
import { MessageListContext, useMessageListContext } from 'shared/components/messageListContext';
import { PagePositionProvider } from 'shared/components/pagePosition';
import { PermissionRequesterContextProvider } from 'shared/components/permissionRequester';
import { ContextMenuProvider, PortalProvider } from 'shared/uiKit';
import { InputFocusContext, useInputFocusContextProviderValue } from 'shared/uiKit/textInput';
import { NavigationContainerBundled } from './NavigationContainerBundled';

/** Everything that a person sees, with what the whole app shares. */
export function AppContainer() {
  const inputFocus = useInputFocusContextProviderValue();
  const messageList = useMessageListContext();
  return (
    <PagePositionProvider>
      <View style={styles.screen}>
        <InputFocusContext value={inputFocus}>
          <MessageListContext value={messageList}>
            <PortalProvider>
              <PermissionRequesterContextProvider>
                <ContextMenuProvider>
                  <NavigationContainerBundled />
                </ContextMenuProvider>
              </PermissionRequesterContextProvider>
            </PortalProvider>
          </MessageListContext>
        </InputFocusContext>
      </View>
    </PagePositionProvider>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
