/*
 * Makes the planning a screen whose view is loaded only when it is first rendered. React's lazy
 * expects a default export, so the named one is wrapped as such. The header is no part of the lazy
 * code, so the title and the way back are there while the view loads.
 */
import { lazy, Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { NetworkBanner } from 'shared/components/networkBanner';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HeaderSide, Text } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useNavigationService } from 'src/navigation';

// Its part of the store comes with it.
const PlanningMobileView = lazy(() =>
  untilLoaded(async () => ({ default: (await import('./PlanningMobileView')).PlanningMobileView })),
);

function Loading() {
  const { t } = useTranslation();
  return (
    <View style={styles.loading}>
      <Text>{t('loading')}</Text>
    </View>
  );
}

/**
 * The boundary has to stand above the lazy view to catch its loading. The text shows while the
 * code is on its way, and after that the view has a skeleton of its own for the data.
 */
const PlanningMobileViewScreenComponent = () => (
  <View style={styles.screen}>
    <Suspense fallback={<Loading />}>
      <PlanningMobileView />
    </Suspense>
  </View>
);

/**
 * The chevron goes to Home by name, whatever route the user came from.
 */
function PlanningHeader() {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  return (
    <>
      <DefaultLayoutHeader
        headerTitle={t('planning.navigationItem')}
        headerLeft={
          <HeaderSide>
            <HeaderIconButton
              icon="chevron-left"
              accessibilityLabel={t('close')}
              onPress={() => navigationService.navigate('Home')}
            />
          </HeaderSide>
        }
      />
      {/* What shows may have changed since. */}
      <NetworkBanner />
    </>
  );
}

/** What the user is to do in the coming days, and where. */
export const PlanningMobileViewScreen: ScreenRecord = {
  Component: PlanningMobileViewScreenComponent,
  NavigationOptions: { ...keepCovered, header: () => <PlanningHeader /> },
};

/**
 * The background belongs to the outer view, so it is the same behind the loading text and the
 * planning.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
