import type { WebViewProps } from './contract';

export type * from './contract';

/** What a page may do. It must not take the app's own place in the browser. */
const permissions = 'allow-scripts allow-same-origin allow-forms allow-popups';

export const WebView = ({ uri, onLoadEnd }: WebViewProps) => (
  <iframe
    src={uri}
    title={uri}
    sandbox={permissions}
    onLoad={onLoadEnd}
    style={{ flex: 1, width: '100%', border: 0 }}
  />
);
