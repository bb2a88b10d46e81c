/*
 * Slides up a panel that holds a web page, or a preloader as long as there is no address to load.
 * The bottom inset is kept free beneath either of them.
 */
import { View } from 'react-native';
import { Preloader, SlidePanel } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { WebPage } from 'src/screens/webView';

export function WebViewPanelContent({ uri }: { uri: string | undefined }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={{ flex: 1, paddingBottom: bottom }}>
      {uri ? <WebPage uri={uri} /> : <Preloader absoluteFill transparent />}
    </View>
  );
}

type WebViewPanelProps = {
  /** Under which monitoring knows the panel. */
  name: string;
  title: string;
  /**
   * May be undefined when the panel opens; the page replaces the preloader as soon as a later
   * render brings the address.
   */
  uri: string | undefined;
  open: boolean;
  onClose: () => void;
};

/** Shows a page of the web without leaving the place. */
export const WebViewPanel = ({ name, title, uri, open, onClose }: WebViewPanelProps) => (
  <SlidePanel name={name} title={title} open={open} onClose={onClose} closeIcon="x-close" direction="up">
    <WebViewPanelContent uri={uri} />
  </SlidePanel>
);
