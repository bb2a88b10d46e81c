/*
 * Checks which address an export goes to and what a sign-out clears, with states built by the real
 * reducer.
 */
import { UserActions } from '../user/actions';
import type { UserAuth } from '../user/types';
import { AppStateActions, appReducers, selectSavedExportEmail, updateExtractEmail } from '.';

const account = (email: string | null): UserAuth => ({ uid: 'ann', email, phoneNumber: null });

// Each row holds the case's name, the address entered, the account and the address expected.
test.each<[string, string, UserAuth | undefined, string]>([
  ['the address entered last', 'office@site.com', account('ann@site.com'), 'office@site.com'],
  ['else the account', '', account('ann@site.com'), 'ann@site.com'],
  ['else nothing', '', account(null), ''],
  ['nor when signed out', '', undefined, ''],
])('an export goes to %s', (_case, entered, userAuth, expected) => {
  const user = { authState: 'signedIn', userAuth, users: {}, poolUsers: {} } as const;
  // Starting the reducer from undefined gives the app's real defaults, with just the entered
  // address changed.
  const state = {
    app: appReducers(undefined, updateExtractEmail(entered)),
    user: { ...user, isLoadingPoolUsers: false, blockedUserIds: {}, mayShowHomeEmptyState: false },
  };
  expect(selectSavedExportEmail(state)).toBe(expected);
});

test("the phone's next user gets neither the former one's address for exports nor their unfinished tour", () => {
  const { userDisconnectedFromFirebase } = UserActions;
  // Both values are set first, so finding them undefined later proves that the sign-out cleared
  // them.
  const used = [updateExtractEmail('ann@site.com'), AppStateActions.showConversationOnboarding(true)];
  // The explicit undefined is needed: without a start value, reduce would take the first action
  // for the state.
  const left = [...used, userDisconnectedFromFirebase()].reduce(appReducers, undefined);
  expect(left).toMatchObject({ extractEmail: undefined, showConversationOnboarding: undefined });
});
