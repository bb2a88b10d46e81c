import { UserActions } from '../user/actions';
import type { UserAuth } from '../user/types';
import { appReducers, selectSavedExportEmail, updateExtractEmail } from '.';

const account = (email: string | null): UserAuth => ({ uid: 'ann', email, phoneNumber: null });

test.each<[string, string, UserAuth | undefined, string]>([
  ['the address entered last', 'office@site.com', account('ann@site.com'), 'office@site.com'],
  ['else the account', '', account('ann@site.com'), 'ann@site.com'],
  ['else nothing', '', account(null), ''],
  ['nor when signed out', '', undefined, ''],
])('an export goes to %s', (_case, entered, userAuth, expected) => {
  const user = { authState: 'signedIn', userAuth, users: {}, poolUsers: {} } as const;
  const state = {
    app: appReducers(undefined, updateExtractEmail(entered)),
    user: { ...user, isLoadingPoolUsers: false, blockedUserIds: {}, mayShowHomeEmptyState: false },
  };
  expect(selectSavedExportEmail(state)).toBe(expected);
});

test("exports of the phone's next user don't go to the former one", () => {
  const { userDisconnectedFromFirebase } = UserActions;
  const used = appReducers(undefined, updateExtractEmail('ann@site.com'));
  expect(appReducers(used, userDisconnectedFromFirebase()).extractEmail).toBeUndefined();
});
