/*
 * Puts together an app small enough for tests: the slices and workflows of the store, the
 * providers of sign-in and actor, and one line of text that shows what the guards answer. Sign-in
 * and invitations run through the sagas, the state reaches the providers, and the text changes
 * with the actor's roles.
 */
import { AppRegistry, Text } from 'react-native';
import { Provider } from 'react-redux';
import { put, takeEvery } from 'typed-redux-saga';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { ActorProvider, type ActorSlice, AuthProvider, actorReducer, GuardHooks } from '../actor';
import { type AlertSlice, alertReducers } from '../alert';
import { type AppSlice, appReducers, updateInviteState } from '../app';
import { initialVerifyInvitationLinkSaga, userConnectedSaga } from '../invitation';
import { type PoolSlice, poolReducers, poolSagas } from '../pool';
import { type PoolMemberSlice, poolMemberReducers, poolMemberSagas } from '../poolMember';
import { UserActions, type UserSlice, userReducers, userSagas } from '.';

export type State = UserSlice & PoolSlice & PoolMemberSlice & ActorSlice & AppSlice & AlertSlice;

const hour = 60 * 60 * 1000;

/** A screen's questions about what to offer. */
function Questions() {
  const mayArchive = GuardHooks.use('Room.archive');
  // The second part is the reason of a refusal; without one the text below says true. A message of
  // 25 hours gives a standard member 'delete: time' and an administrator 'delete: true'.
  const [, whyNotDelete] = GuardHooks.useGuard('Message.delete')({
    senderId: 'ann',
    createdAt: new Date(Date.now() - 25 * hour),
    type: 'text',
  });
  return <Text>{`archive: ${mayArchive}, delete: ${whyNotDelete ?? true}`}</Text>;
}

function* invitationSagas() {
  yield* takeEvery(updateInviteState, initialVerifyInvitationLinkSaga);
  yield* takeEvery(UserActions.userConnectedToFirebase, userConnectedSaga);
  // Signing out by command forgets the invitation, which would otherwise be left for whoever signs
  // in next.
  yield* takeEvery(UserActions.disconnectUserCommand, function* () {
    yield* put(updateInviteState({ status: 'unknown' }));
  });
}

/** For tests: the store, workflows and contexts of a signed-in user against a real back end. */
export function startApp() {
  const reducers = {
    alert: alertReducers,
    app: appReducers,
    user: userReducers,
    pool: poolReducers,
    poolMember: poolMemberReducers,
    actor: actorReducer,
  };
  // Reducers go in before workflows: selectors take their slice out of the state without asking
  // whether it is there.
  for (const [key, reducer] of Object.entries(reducers)) injectReducer(key, reducer);
  for (const workflow of [invitationSagas, userSagas, poolMemberSagas, poolSagas]) injectSaga(workflow);
  const store = getStore<State>();
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);

  // The same element is returned, so that tests can read its textContent.
  const screen = document.body.appendChild(document.createElement('div'));
  AppRegistry.registerComponent('test', () => () => (
    <Provider store={store}>
      <AuthProvider>
        <ActorProvider>
          <Questions />
        </ActorProvider>
      </AuthProvider>
    </Provider>
  ));
  AppRegistry.runApplication('test', { rootTag: screen });
  return { store, screen };
}
