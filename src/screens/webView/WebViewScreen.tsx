/*
 * Shows a web page as a screen of its own, with a title and a button that goes back. Header and
 * page read the same route parameters separately: the header takes the title, the page the
 * address.
 */
import type { StackHeaderProps } from '@react-navigation/stack';
import { useTranslation } from 'react-i18next';
import { DefaultLayoutHeader, HeaderIconButton, HeaderSide } from 'shared/uiKit';
import { type ScreenRecord, useRouteService } from 'src/navigation';
import { WebPage } from './WebPage';

export type WebViewParams = {
  /** Address of the page. */
  uri: string;
  title: string;
};

function WebViewHeader({ navigation }: StackHeaderProps) {
  const { t } = useTranslation();
  const title = useRouteService<WebViewParams>().getParam('title');
  return (
    <DefaultLayoutHeader
      headerTitle={title}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton icon="chevron-left" accessibilityLabel={t('close')} onPress={() => navigation.goBack()} />
        </HeaderSide>
      }
    />
  );
}

function WebViewPage() {
  const uri = useRouteService<WebViewParams>().getParam('uri', '');
  return <WebPage uri={uri} spinnerColor="BLUE_AZURE" />;
}

/**
 * The header option is a plain function, so it renders WebViewHeader as an element: the hooks in
 * there need a component around them.
 */
export const WebViewScreen: ScreenRecord = {
  Component: WebViewPage,
  NavigationOptions: { animation: 'none', header: (props) => <WebViewHeader {...props} /> },
};
