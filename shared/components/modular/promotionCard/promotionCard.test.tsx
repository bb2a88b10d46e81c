/*
 * Runs the hook against a real store that holds a user of a chosen age and, in some cases, a
 * dismissed card. Each row gives the age in hours, the dismissed variant and the answer for the
 * "reports" card.
 */
import { configureStore } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { MemoryStateActions, memoryReducers } from 'shared/core/modules/memory';
import { userReducers } from 'shared/core/modules/user';
import { useCanShowPromotionCard } from '.';

const HOUR = 60 * 60 * 1000;

// The ages lie two hours from a day's edge, so a clock change of one hour can't tip them: 1462
// hours are 60 whole days, 1466 hours are 61.
test.each([
  ['a newcomer', 60 * 24 + 22, undefined, true],
  ['somebody who knows the app', 61 * 24 + 2, undefined, false],
  ['a newcomer who has dismissed another card', 1, 'library', true],
  ['a newcomer who has dismissed it', 1, 'reports', false],
] as const)('%s', async (_, age, dismissed, expected) => {
  const currentUser = { createdAt: new Date(Date.now() - age * HOUR) };
  const store = configureStore({
    reducer: { memory: memoryReducers, user: userReducers },
    preloadedState: { user: { ...userReducers(undefined, { type: 'start' }), currentUser } as never },
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  if (dismissed) store.dispatch(MemoryStateActions.dismissPromotionCard({ variant: dismissed }));
  const wrapper = ({ children }: { children: React.ReactNode }) => <Provider store={store}>{children}</Provider>;
  const { result } = await renderHook(() => useCanShowPromotionCard('reports'), { wrapper });
  expect(result.current).toBe(expected);
});
