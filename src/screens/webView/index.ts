/*
 * Ties the web view screen to its route name and to the parameters that route takes.
 */
import type { ScreenRecords } from 'src/navigation';
import { type WebViewParams, WebViewScreen } from './WebViewScreen';

export { WebPage } from './WebPage';
export { WebViewScreen };

export type WebViewRoutes = { WebView: WebViewParams };
export const webViewScreens: ScreenRecords<WebViewRoutes> = { WebView: WebViewScreen };
