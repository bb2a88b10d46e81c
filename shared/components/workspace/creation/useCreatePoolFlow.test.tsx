/*
 * Walks the flow's hook once from the name to the invitations, without drawing the steps. A real
 * store holds the loader, and an extra reducer collects the actions, so the test can see the
 * request. Nothing here carries that request out: the test reports loading, failure and success
 * itself. The flow and its answers are read from one rendered hook, which lets the test fill in
 * what the steps would.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { loaderReducers, setLoader } from 'shared/core/modules/loader';
import { CREATE_POOL_FROM_POOL_LOADER_ID, PoolActions } from 'shared/core/modules/pool';
import { useMeshContext } from 'shared/uiKit/hooks';
import { CreatePoolFlowContext, CreatePoolFlowContextProvider } from './CreatePoolFlowContext';
import { useCreatePoolFlow } from './useCreatePoolFlow';

// The last step only has to exist here, so its component is replaced by one that draws nothing.
jest.mock('shared/components/invitations', () => ({ InviteCollaboratorsStep: () => null }));

const actions: UnknownAction[] = [];
/**
 * push returns the new length, so the log's state is a mere count; the actions themselves are kept
 * in the array.
 */
const store = configureStore({
  reducer: { loader: loaderReducers, log: (_: unknown, action: UnknownAction) => actions.push(action) },
});
const report = (status: 'loading' | 'success' | 'failure') =>
  act(async () => void store.dispatch(setLoader({ id: CREATE_POOL_FROM_POOL_LOADER_ID, status })));

const wrapper = ({ children }: PropsWithChildren) => (
  <Provider store={store}>
    <CreatePoolFlowContextProvider>{children}</CreatePoolFlowContextProvider>
  </Provider>
);
const closeHost = jest.fn();
const open = () =>
  renderHook(() => ({ ...useCreatePoolFlow({ closeHost }), answers: useMeshContext(CreatePoolFlowContext) }), {
    wrapper,
  });

test('asks everything, sends own words bare, and comes back with all answers when nothing was made', async () => {
  // Left behind by a flow that was closed while it waited.
  await report('success');
  const { result } = await open();
  // Reads result.current when called, so the setters are those of the latest render.
  const answer = (set: (answers: typeof result.current.answers) => void) =>
    act(async () => set(result.current.answers));
  const goOn = () => act(async () => result.current.stepElements.button?.onPress());
  expect(result.current.stepId).toBe('team-name');
  // This calls the handler although the button is disabled, which shows that the name step checks
  // for itself.
  await goOn();
  expect(result.current.stepId).toBe('team-name');

  await answer(({ setPoolName, setIsSubmitPoolNameDisabled }) => {
    setPoolName('acme');
    setIsSubmitPoolNameDisabled(false);
  });
  await goOn();
  await answer(({ setUserJob }) => setUserJob('other'));
  expect(result.current.stepElements.button?.disabled).toBe(true);
  await answer(({ setOtherUserJob }) => setOtherUserJob('Cook'));
  expect(result.current.stepElements.button?.disabled).toBe(false);
  await goOn();
  // Own words beside a listed industry must not be sent: 'Zoo' is absent from the payload below.
  await answer(({ setCompanyIndustry, setOtherCompanyIndustry }) => {
    setOtherCompanyIndustry('Zoo');
    setCompanyIndustry('construction');
  });
  await goOn();
  await answer(({ setCompanySize }) => setCompanySize('<5'));
  await goOn();
  // A single space is enough to go on, and it reaches the payload untrimmed.
  await answer(({ setCreationReason }) => setCreationReason(' '));
  await goOn();
  expect(actions.filter(PoolActions.createPoolFromPool.match).map(({ payload }) => payload)).toEqual([
    { name: 'acme', userJob: 'Cook', companyIndustry: 'construction', companySize: '<5', poolCreationReason: ' ' },
  ]);

  await report('loading');
  expect(result.current).toMatchObject({ stepId: 'creation-loading', stepElements: { shouldPreventClose: true } });
  // A failure leads back to the first step, not to the last question, and the answers must still
  // be there for another try.
  await report('failure');
  expect(result.current).toMatchObject({ stepId: 'team-name', answers: { poolName: 'acme', otherUserJob: 'Cook' } });

  await report('loading');
  await report('success');
  expect(result.current.stepId).toBe('invite-collaborators');
  await goOn();
  expect(closeHost).toHaveBeenCalledTimes(1);
});
