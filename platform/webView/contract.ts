import type { ComponentType } from 'react';

export type WebViewProps = {
  /** Address of the page. */
  uri: string;
  /** The page is there, or can't be had: the platform then shows why. Called again for each page that links lead to. */
  onLoadEnd: () => void;
};

/** Shows a page of the web, as large as the view around it. */
export type WebView = ComponentType<WebViewProps>;
