import { WebView } from 'platform/webView';
import { StyleSheet, View } from 'react-native';
import { ColorStyle, type ColorValue, Preloader } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';

type WebPageProps = { uri: string; spinnerColor?: ColorValue };

/** A page of the web behind a spinner, until it's there or can't be had. Pages that it leads to come without one. */
export function WebPage({ uri, spinnerColor }: WebPageProps) {
  const [hasLoaded, setLoaded] = useBooleanState();
  return (
    <View style={styles.page}>
      <WebView uri={uri} onLoadEnd={setLoaded} />
      {!hasLoaded && <Preloader absoluteFill transparent color={spinnerColor} />}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
