/*
 * Draws a black header with one white chevron that goes back. It reads nothing of the camera's
 * state, so it can also be shown before the camera's code and contexts are there.
 */
import { useTranslation } from 'react-i18next';
import { Color, DefaultLayoutHeader, HeaderIconButton, HeaderSide } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';

/** The way out for as long as there is no camera. */
export function BackHeader() {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  const back = (
    <HeaderSide>
      <HeaderIconButton
        icon="chevron-left"
        contentColor="WHITE"
        accessibilityLabel={t('camera.goBack')}
        onPress={() => navigationService.goBack()}
      />
    </HeaderSide>
  );
  return <DefaultLayoutHeader noDivider backgroundColor={Color.BLACK} headerLeft={back} />;
}
