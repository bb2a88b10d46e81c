/*
 * Follows the creation of a workspace through a refused submit, a failed request, a success and
 * further presses. The real component and its hook run, while the backend, the analytics, the
 * device and the name field are replaced. The store records the actions, so that their order can
 * be checked as well. The steps build on each other: isFree, the typed name and the recorded calls
 * carry over from one to the next.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { TextInput } from 'react-native';
import { Provider } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { showError } from 'shared/core/modules/alert';
import { PoolActions } from 'shared/core/modules/pool';
import { UserActions, UserStateActions } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { CreateWorkspace } from './CreateWorkspace';

jest.mock('platform/analytics', () => ({ installAttribution: { logEvent: async () => {} } }));
// The phone speaks fr-CA, which the app doesn't offer as such. The calls below must therefore
// carry fr-FR.
jest.mock('platform/device', () => ({
  device: { operatingSystem: 'android', getLanguage: () => 'fr-CA', getTimeZone: () => 'America/Toronto' },
}));
jest.mock('shared/core/runtime/analytics', () => ({
  trackEvent: jest.fn(),
  firebaseAnalytics: { logEvent: async () => {} },
}));
jest.mock('shared/core/backend/api', () => ({ Api: { createOwnWorkspace: jest.fn() } }));
jest.mock('shared/core/backend/documents', () => ({ Firestore: { getPoolByName: async () => undefined } }));

const mockAskNameAgain = jest.fn();
type NameProps = { setName(name: string): void; submit(): void; setIsSubmitDisabled(isDisabled: boolean): void };
let isFree = false;
function MockNameInput({ setName, submit, setIsSubmitDisabled }: NameProps) {
  // Runs after each render, so a change of isFree takes effect with the next one. Until then the
  // field reports the name as not available.
  useEffect(() => setIsSubmitDisabled(!isFree));
  return <TextInput accessibilityLabel="name" onChangeText={setName} onSubmitEditing={submit} />;
}
jest.mock('shared/components/workspace', () => ({
  get WorkspaceNameInput() {
    return MockNameInput;
  },
  // The factory runs during the imports, before mockAskNameAgain has its value. The inner function
  // reads it only when the hook is called.
  useAskWorkspaceNameAgain: () => mockAskNameAgain,
}));

const actions: UnknownAction[] = [];
const store = configureStore({
  // The state stays the same. It holds just the campaign params that must turn up in the tracked
  // event.
  reducer: (state = { app: { utmParams: { utm_source: 'mail' } } }, action: UnknownAction) => {
    actions.push(action);
    return state;
  },
});

test('one workspace is created, however often the button is pressed', async () => {
  await render(
    <Provider store={store}>
      <CreateWorkspace />
    </Provider>,
  );
  actions.length = 0;
  // The first request fails, and later ones succeed with 'id'.
  const create = jest
    .mocked(Api.createOwnWorkspace)
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue('id');
  const submit = () => fireEvent(screen.getByLabelText('name'), 'submitEditing');
  await submit();
  expect(create).not.toHaveBeenCalled();

  // Must come before the text changes: typing causes the render in which the field reports that
  // the name is free.
  isFree = true;
  await fireEvent.changeText(screen.getByLabelText('name'), 'acme');
  await submit();
  const raiseFlag = UserStateActions.updateCurrentUserOnboardingState({ shouldShowPoolOnboarding: true });
  // splice also empties the record, so the later check sees only the second attempt. The flag is
  // raised even though the request failed.
  expect(actions.splice(0)).toEqual([raiseFlag, showError({ title: 'serverError' })]);
  expect(mockAskNameAgain.mock.calls).toEqual([['acme']]);

  // This one succeeds. The next submit and the press on the button find a workspace on its way and
  // must not ask for another, so two calls remain in all.
  await submit();
  await submit();
  await fireEvent.press(screen.getByText('newWorkspace.createButton'));
  expect(create.mock.calls).toEqual([
    ['acme', 'fr-FR', 'America/Toronto'],
    ['acme', 'fr-FR', 'America/Toronto'],
  ]);
  // The switch comes last because an effect dispatches it, once the id has been rendered.
  expect(actions).toEqual([
    raiseFlag,
    UserActions.workspaceCreated(),
    PoolActions.switchPool({ poolId: 'id', roleType: 'internal' }),
  ]);
  // Twice, because the event is sent before each request and so counts the failed attempt too.
  expect(jest.mocked(trackEvent).mock.calls).toEqual(
    Array(2).fill([
      {
        eventName: 'Create Workspace',
        from: 'mobile',
        pool_name: 'acme',
        timeZone: 'America/Toronto',
        utm_source: 'mail',
      },
    ]),
  );
});
