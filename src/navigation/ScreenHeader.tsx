import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { DefaultLayoutHeader, HeaderIconButton } from 'shared/uiKit';
import { useNavigationService } from './hooks';

type ScreenHeaderProps = {
  titleKey: string;
  /** What the way back is called for those who hear the screen. */
  backKey?: 'close' | 'back';
  headerRight?: ReactNode;
};

/** The title of a screen, and the way back to the one before. */
export function ScreenHeader({ titleKey, backKey = 'close', headerRight }: ScreenHeaderProps) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  return (
    <DefaultLayoutHeader
      headerTitle={t(titleKey)}
      headerLeft={
        <HeaderIconButton
          icon="chevron-left"
          accessibilityLabel={t(backKey)}
          onPress={() => navigationService.goBack()}
        />
      }
      headerRight={headerRight}
    />
  );
}
