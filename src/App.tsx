/*
 * Runs startUp once as the module loads, then keeps the screens behind a preloader until there is
 * a store. The first render notes the start times and draws the preloader; the layout effect then
 * sets the request timeout and gets the store, and storing that in state renders the provider
 * tree. Nothing inside the providers mounts earlier, so hooks down there can count on both the
 * store and the query client.
 */
import { SafeAreaProviderCompat } from '@react-navigation/elements';
import type { Store } from '@reduxjs/toolkit';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { StartProperties } from 'platform/applicationShell';
import { HostedPages } from 'platform/identity/hostedPages';
import { useLayoutEffect, useState } from 'react';
import { StatusBar } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { Provider } from 'react-redux';
import { secondaryHttpClient } from 'shared/core/backend/secondaryHttpClient';
import { ActorProvider, AuthProvider } from 'shared/core/modules/actor';
import { appStart } from 'shared/core/runtime/appStart';
import { getStore } from 'shared/core/runtime/store';
import { Timings } from 'shared/core/runtime/timings';
import { AppToast, Color, Preloader } from 'shared/uiKit';
import { AppContainer } from './appContainer';
import { startUp } from './startUp';
import { styles } from './styles';

const SECONDARY_REQUEST_TIMEOUT_MS = 20_000;

startUp();

function limitSecondaryRequests(): void {
  secondaryHttpClient.addRequestInterceptor({
    // The default stands before the spread, so a request that brings its own timeoutMs keeps it:
    // 5000 stays 5000, and one without the key gets 20000.
    prepare: (request) => ({ timeoutMs: SECONDARY_REQUEST_TIMEOUT_MS, ...request }),
    onFailure: console.error,
  });
}

export function App({ applicationCreatedAt, activityCreatedAt }: StartProperties) {
  const [store, setStore] = useState<Store>();
  // Made by an initializer, so that later renders, such as the one setStore causes, keep the same
  // client and its cache.
  const [queryClient] = useState(() => new QueryClient());
  appStart.applicationStarted = applicationCreatedAt ?? Date.now();
  appStart.activityStarted = activityCreatedAt ?? Date.now();
  Timings.useManualSpanAfterRender('app_boot', appStart.applicationStarted);

  // Before the browser draws: there is nothing to see yet.
  useLayoutEffect(() => {
    limitSecondaryRequests();
    try {
      setStore(getStore());
    } catch (error) {
      // The store stays undefined then, and with it the preloader stays up.
      console.error('Cannot get the store', error);
    }
  }, []);

  if (!store) return <Preloader absoluteFill transparent />;
  return (
    <GestureHandlerRootView style={styles.grow}>
      <SafeAreaProviderCompat>
        <QueryClientProvider client={queryClient}>
          <Provider store={store}>
            <AuthProvider>
              <ActorProvider>
                <StatusBar backgroundColor={Color.WHITE} barStyle="dark-content" />
                <AppContainer />
                <AppToast />
                <HostedPages />
              </ActorProvider>
            </AuthProvider>
          </Provider>
        </QueryClientProvider>
      </SafeAreaProviderCompat>
    </GestureHandlerRootView>
  );
}
