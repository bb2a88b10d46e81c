/*
 * Wraps the navigation in the contexts that its screens share. The hooks run above these
 * providers, so they can use what App supplies, such as the Redux store, but not the contexts
 * provided here. Input focus and message list values are made here and handed down, which gives
 * all screens the same ones.
 */
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { useDevEntry } from 'shared/components/auth';
import { MessageListContext, useMessageListContext } from 'shared/components/messageListContext';
import { PagePositionProvider } from 'shared/components/pagePosition';
import { PermissionRequesterContextProvider } from 'shared/components/permissionRequester';
import { useHoldUnstoredWork } from 'shared/components/unstoredWork';
import { UserActions } from 'shared/core/modules/user';
import { ContextMenuProvider, PortalProvider } from 'shared/uiKit';
import { InputFocusContext, useInputFocusContextProviderValue } from 'shared/uiKit/textInput';
import { NavigationContainerBundled } from './NavigationContainerBundled';

/** Everything that a person sees, with what the whole app shares. */
export function AppContainer() {
  const dispatch = useDispatch();
  useDevEntry('Disconnect user', () => dispatch(UserActions.disconnectUserCommand()));
  useHoldUnstoredWork();
  const inputFocus = useInputFocusContextProviderValue();
  // NavigationContainerBundled reads messageListHandle out of this value through useLinkedScreens,
  // to go on reading when a link leaves the same room open. It therefore has to be rendered inside
  // this provider.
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
