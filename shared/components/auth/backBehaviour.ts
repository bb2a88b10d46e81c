import { useNavigation } from '@react-navigation/native';
import { identity } from 'platform/identity';
import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { UserActions } from 'shared/core/modules/user';
import { useAndroidBackHandler, useLatest } from 'shared/uiKit/hooks';
import { useSignoutAlert } from './useSignoutAlert';

/** The phone's back button asks whether to sign out, where there is no screen to go back to. */
export function useBackSignout(): void {
  const askToSignOut = useSignoutAlert();
  useAndroidBackHandler(() => {
    askToSignOut();
    return true;
  });
}

/** Runs when the person leaves the screen backwards, and not when the app replaces all screens after a sign-in. */
export function useOnBack(handler: () => void): void {
  const navigation = useNavigation();
  const latest = useLatest(handler);
  useEffect(() => navigation.addListener('beforeRemove', () => latest.current()), [navigation, latest]);
}

/** A sign-in that has begun would still succeed behind the back of whoever has left it. */
export function useGiveUpSignInOnBack(): void {
  useOnBack(() => identity.giveUpSignIn());
}

/** For screens behind which somebody may be signed in already. */
export function useLogoutOnBack(): void {
  const dispatch = useDispatch();
  useGiveUpSignInOnBack();
  useOnBack(() => dispatch(UserActions.disconnectUserCommand()));
}
