/*
 * Shows an animation and a text for a fixed time, then dispatches the acknowledgement of the pool
 * onboarding. Two timers start on mount: one changes the text halfway, the other dispatches at the
 * end. The component doesn't navigate, so what follows depends on how the app reacts to that
 * action.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { LottieManager } from 'shared/components/lottieManager';
import { creationLoadingAnimation } from 'shared/components/workspace';
import { UserActions } from 'shared/core/modules/user';
import { Color, Spacing, Text } from 'shared/uiKit';
import { animationDurations } from 'shared/uiKit/theme';
import { type ScreenRecord, useRouteService } from 'src/navigation';

export type LoaderCreatingPoolParams = { hasInvited?: boolean };

/** The workspace is there by now. People see that something was made for them, and then the app opens. */
export function LoaderCreatingPool({ hasInvited = false }: LoaderCreatingPoolParams) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The prop counts only for the first render. Without invitations the text is the final one from
  // the start, and the halfway timer changes nothing.
  const [text, setText] = useState(hasInvited ? 'onboarding.sendingInvitations' : 'onboarding.loadingCreatePool');
  useEffect(() => {
    const { WAIT_FOR_CREATE_POOL } = animationDurations;
    // With a wait of 2000 ms, the text changes at 1000 and the action is dispatched at 2000.
    const timers = [
      setTimeout(() => setText('onboarding.loadingCreatePool'), WAIT_FOR_CREATE_POOL / 2),
      setTimeout(() => dispatch(UserActions.acknowledgePoolOnboarding()), WAIT_FOR_CREATE_POOL),
    ];
    // Somebody who leaves early must not have the onboarding acknowledged behind their back, so
    // both timers end with the screen.
    return () => timers.forEach(clearTimeout);
  }, [dispatch]);
  return (
    <View style={styles.screen}>
      <LottieManager loop autoPlay source={creationLoadingAnimation} style={styles.animation} />
      <Text size="H1" weight="bold" role="status" style={styles.text}>
        {t(text)}
      </Text>
    </View>
  );
}

/**
 * A param that wasn't given is undefined, and the component's default then makes it false.
 */
export const LoaderCreatingPoolScreen: ScreenRecord = {
  Component: () => (
    <LoaderCreatingPool hasInvited={useRouteService<LoaderCreatingPoolParams>().getParam('hasInvited')} />
  ),
  NavigationOptions: { headerShown: false },
};

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: Spacing.S16,
    backgroundColor: Color.WHITE,
  },
  animation: { width: '100%', maxWidth: 420 },
  text: { textAlign: 'center' },
});
