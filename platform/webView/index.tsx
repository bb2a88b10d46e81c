import { WebView as NativeWebView } from 'react-native-webview';
import type { WebViewProps } from './contract';

export type * from './contract';

export const WebView = ({ uri, onLoadEnd }: WebViewProps) => (
  <NativeWebView source={{ uri }} onLoadEnd={() => onLoadEnd()} />
);
