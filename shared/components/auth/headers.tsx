import type { StackNavigationOptions } from '@react-navigation/stack';
import { useTranslation } from 'react-i18next';
import { type ColorValue, DefaultLayoutHeader, HeaderIconButton, HeaderSide, type IconName } from 'shared/uiKit';
import { useLeaveInvitation } from './useLeaveInvitation';
import { useSignoutAlert } from './useSignoutAlert';

type OnlyBackHeaderProps = {
  /** Without it there is nothing to go back to, and no button. */
  goBack?: () => void;
  icon?: IconName;
};

/** A way back and nothing else. */
export function OnlyBackHeader({ goBack, icon = 'chevron-left' }: OnlyBackHeaderProps) {
  const { t } = useTranslation();
  return (
    <DefaultLayoutHeader
      noDivider
      headerLeft={
        goBack && (
          <HeaderSide>
            <HeaderIconButton
              icon={icon}
              accessibilityLabel={t(icon === 'x-close' ? 'close' : 'back')}
              onPress={() => goBack()}
            />
          </HeaderSide>
        )
      }
    />
  );
}

/** For the steps of somebody who is signed in, but not yet in the app. */
export function OnlyLogoutHeader({ backgroundColor }: { backgroundColor?: ColorValue }) {
  const { t } = useTranslation();
  const askToSignOut = useSignoutAlert();
  return (
    <DefaultLayoutHeader
      noDivider
      backgroundColor={backgroundColor}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton icon="log-out-02" accessibilityLabel={t('logOut')} onPress={askToSignOut} />
        </HeaderSide>
      }
    />
  );
}

/** Where there is no screen to go back to, whoever was invited can still leave the invitation. */
function AuthHeader({ goBack }: Pick<OnlyBackHeaderProps, 'goBack'>) {
  const leaveInvitation = useLeaveInvitation();
  return goBack ? <OnlyBackHeader goBack={goBack} /> : <OnlyBackHeader icon="x-close" goBack={leaveInvitation} />;
}

export const authNavigationOptions: StackNavigationOptions = {
  header: ({ navigation, back }) => <AuthHeader goBack={back && navigation.goBack} />,
};
