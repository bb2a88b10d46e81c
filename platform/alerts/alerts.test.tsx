/*
 * Presses the captured button as nobody, another user and the asker in turn.
 */
import { Alert } from 'react-native';
import { alerts } from '.';

/**
 * Jest hoists the mock above this line; its factory may use outer variables only with names
 * beginning `mock`.
 */
let mockUserId: string | undefined = 'ann';
jest.mock('../identity', () => ({ identity: { currentIdentity: () => mockUserId && { uid: mockUserId } } }));

test('a personal question that a phone still shows after a sign-out is not for the next user to answer', () => {
  const show = jest.spyOn(Alert, 'alert').mockImplementation();
  const onPress = jest.fn();
  alerts.show({ title: 'Delete my account?', buttons: [{ text: 'Delete', onPress }], isPersonal: true });
  const [button] = show.mock.lastCall?.[2] ?? [];
  // ann comes last, so her one call proves the button still worked.
  for (const userId of [undefined, 'ben', 'ann']) {
    mockUserId = userId;
    button?.onPress?.();
    expect(onPress).toHaveBeenCalledTimes(userId === 'ann' ? 1 : 0);
  }
});
