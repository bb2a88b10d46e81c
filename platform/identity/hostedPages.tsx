import { useSyncExternalStore } from 'react';
import { Modal, StatusBar, StyleSheet, View } from 'react-native';
import { WebView, type WebViewProps } from 'react-native-webview';
import { createListeners } from '../internal/listeners';
import { IdentityError } from './identityError';

type HostedPage = {
  source: NonNullable<WebViewProps['source']>;
  /** The page is done when it leads to an address that begins like this. */
  endsAt: string;
  /** Lets the app be seen behind it. */
  isTransparent?: boolean;
};

type ShownPage = HostedPage & { end(address: string): void; fail(error: Error): void };

let shown: ShownPage | undefined;
const listeners = createListeners();

function show(page: ShownPage | undefined): void {
  shown = page;
  listeners.notify();
}

/** Shows a page of the web over the app. Resolves to the address that it ends with. */
export async function openHostedPage(page: HostedPage): Promise<string> {
  shown?.fail(new IdentityError('cancelled', 'Another page was opened.'));
  try {
    return await new Promise((end, fail) => show({ ...page, end, fail }));
  } finally {
    show(undefined);
  }
}

/** The place of the pages by which the hosted identity service gets to know people. Belongs over everything else. */
export function HostedPages() {
  const page = useSyncExternalStore(listeners.add, () => shown);
  if (!page) return null;
  const { source, endsAt, isTransparent = false, end, fail } = page;
  const leave = () => fail(new IdentityError('cancelled', 'The page was left.'));
  return (
    <Modal transparent={isTransparent} animationType={isTransparent ? 'none' : 'slide'} onRequestClose={leave}>
      <View style={styles.page}>
        <WebView
          source={source}
          style={isTransparent && styles.transparent}
          onShouldStartLoadWithRequest={({ url }) => {
            if (!url.startsWith(endsAt)) return true;
            end(url);
            return false;
          }}
          onError={({ nativeEvent }) => fail(new IdentityError('network', nativeEvent.description))}
        />
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: StatusBar.currentHeight },
  transparent: { backgroundColor: 'transparent' },
});
