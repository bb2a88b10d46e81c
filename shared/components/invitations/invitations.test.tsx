/*
 * Runs the invitation hooks on a small store, with the phone, the share sheet, analytics and the
 * backend replaced by mocks. The first test searches the contact list and presses its button
 * through several refusals to a success. The others ask for a link and look at what reaches
 * shareMessage. The mocks and the store are shared by the tests, so calls are cleared before they
 * are counted.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import i18next from 'i18next';
import type { PropsWithChildren } from 'react';
import { initReactI18next } from 'react-i18next';
import { Provider } from 'react-redux';
import { shareMessage } from 'shared/components/share';
import { Api } from 'shared/core/backend/api';
import { HttpError } from 'shared/core/backend/errors';
import en from 'shared/core/localisation/tables/en.json';
import { alertReducers } from 'shared/core/modules/alert';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useInviteLinkMessageConfigGenerator, useShareInviteLink } from './inviteLink';
import type { InvitationTarget } from './target';
import { useContactList } from './useContactList';
import { useInviteContact } from './useInviteContact';

// As needsPermission is true below, this status decides, and it must count as permission for the
// list to appear.
jest.mock('platform/permissions', () => ({ devicePermissions: { statusOf: async () => 'limited' } }));
// The carrier gives no country here, and the test expects BE as the region rather than the default
// FR. Android also brings the delay of 100 ms before the share sheet.
jest.mock('platform/device', () => ({
  device: { operatingSystem: 'android', getCarrierCountryCode: async () => '--', getCountry: () => 'BE' },
}));
jest.mock('platform/contacts', () => ({
  addressBook: {
    needsPermission: true,
    // The accent in Élodie tries the search with plain letters, and 0032 tries the change to +32.
    readAll: async () => [
      { recordId: '1', givenName: 'Élodie', familyName: 'Petit', phoneNumbers: [{ number: '0032 470' }] },
      { recordId: '2', givenName: 'Ben', familyName: '', phoneNumbers: [{ number: '0470' }] },
    ],
  },
}));
jest.mock('shared/core/runtime/analytics', () => ({ trackEvent: jest.fn() }));
jest.mock('shared/components/share', () => ({ shareMessage: jest.fn() }));
// A bare jest.fn() gives undefined, which can be awaited, so an invitation succeeds without
// further setup.
jest.mock('shared/core/backend/api', () => ({
  Api: {
    sendSmsInvites: jest.fn(),
    generatePoolInviteLinkForStandard: jest.fn(),
    generateRoomInviteLinkForExternal: jest.fn(),
  },
}));

/**
 * Only the alerts change. The other slices give the same state whatever is dispatched, just enough
 * to find the pool acme, its room roof and the user ann.
 */
const store = configureStore({
  reducer: {
    alert: alertReducers,
    app: () => ({ isActive: true }),
    pool: () => ({ pools: { acme: { id: 'acme', name: 'Acme' } } }),
    room: () => ({
      data: {
        roomEntities: {
          entities: { roof: { id: 'roof', poolId: 'acme', record: { properties: { title: { value: 'Roof' } } } } },
        },
      },
    }),
    user: () => ({ users: { ann: { username: 'Ann Smith' } } }),
  },
});
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
const target: InvitationTarget = { type: 'pool', poolId: 'acme', source: 'burger_menu' };

/**
 * The hook gives what is to be rendered, so a component has to call it and put that on the screen.
 */
const Contacts = () =>
  useContactList({ onInviteContact: useInviteContact(target), invitationTargetParams: target }).contactList;

beforeAll(async () => {
  // With the real English table loaded, buttons and alerts can be looked up by the words people
  // read.
  await i18next.use(initReactI18next).init({ lng: 'en', resources: { en: { translation: en } } });
});

/**
 * What the backend throws, and what the alert must say: a plain error keeps its own text, while
 * the code InvalidPhoneNumber and the status 429 each get a sentence from the app.
 */
const refusals = [
  [new Error('Not now'), 'Not now'],
  [new HttpError(400, '12 is no number', { code: 'InvalidPhoneNumber' }), "This phone number doesn't look right"],
  [new HttpError(429, 'TOO_MANY_ATTEMPTS'), 'That was a lot at once. Please try again later.'],
] as const;

test('a contact is found, invited again after a refusal, and then no more', async () => {
  await render(<Contacts />, { wrapper });
  await fireEvent.changeText(screen.getByLabelText('Search'), 'elo');
  // With Ben gone a single button is left. getByText needs that, since it throws when several
  // elements match.
  expect(screen.queryByText('Ben')).toBeNull();

  const send = jest.mocked(Api.sendSmsInvites);
  for (const [refusal, message] of refusals) {
    // Each refusal holds for one call. The next round finds the button only if it still says
    // Invite after the failure.
    send.mockRejectedValueOnce(refusal);
    await fireEvent.press(screen.getByText('Invite'));
    expect(store.getState().alert).toEqual({ type: 'error', title: 'Error', message });
  }
  // Forgets the refused calls, so that the count below covers only the success and the press after
  // it.
  send.mockClear();
  await fireEvent.press(screen.getByText('Invite'));
  expect(store.getState().alert).toEqual({ type: 'success', title: 'Invitation sent!' });
  // This press must send nothing, which the count of one call proves.
  await fireEvent.press(screen.getByText('Invited'));
  expect(send).toHaveBeenCalledTimes(1);
  expect(send).toHaveBeenLastCalledWith({
    recipientPhoneNumbers: ['+32 470'],
    invitationTarget: target,
    regionCode: 'BE',
  });
  expect(trackEvent).toHaveBeenCalledWith({
    eventName: 'Invite Members',
    method: 'invite_from_contacts',
    target: 'pool_invitation',
    pool_id: 'acme',
    source: 'burger_menu',
  });
});

/** Presses the button, and gives what was shared. */
async function shareLink(to: InvitationTarget) {
  // Without this, lastCall could be the message of an earlier use when the present one shares
  // nothing.
  jest.mocked(shareMessage).mockClear();
  const hook = () => useShareInviteLink(useInviteLinkMessageConfigGenerator(to), to);
  const { result } = await renderHook(hook, { wrapper });
  jest.useFakeTimers();
  try {
    await act(async () => {
      await result.current.shareInviteLink();
      // By the time shareInviteLink resolves it has set its timer, so the sheet can be brought on
      // without waiting.
      jest.runAllTimers();
    });
  } finally {
    // In a finally because the press may reject, as it does in the offline test, and later tests
    // need real timers.
    jest.useRealTimers();
  }
  expect(result.current.isLoadingLink).toBe(false);
  return jest.mocked(shareMessage).mock.lastCall?.[0];
}

test('a guest is told who invites them, to what and where', async () => {
  const url = 'https://zelfor.example/invites/room/key';
  // Holds for both calls below, so the second has a link as well and lacks only the sender.
  jest.mocked(Api.generateRoomInviteLinkForExternal).mockResolvedValue(url);
  expect(await shareLink({ type: 'room-external', roomId: 'roof', senderUserId: 'ann' })).toEqual({
    url,
    title: 'Join a Zelfor chat on Acme',
    message: `Hi, Ann Smith wants to share elements with you about Roof, you can use this invitation link to collaborate: ${url}`,
  });
  // The store has no user of this id, so there is no name to write the message with.
  expect(await shareLink({ type: 'room-external', roomId: 'roof', senderUserId: 'nobody' })).toBeUndefined();
});

test('without a link nothing is shared, and the button can be pressed again', async () => {
  jest.mocked(Api.generatePoolInviteLinkForStandard).mockRejectedValueOnce(new Error('offline'));
  // The hook logs the error before it throws it on; this keeps the log out of the test output.
  jest.spyOn(console, 'error').mockImplementationOnce(() => {});
  await expect(shareLink(target)).rejects.toThrow('offline');
  expect(shareMessage).not.toHaveBeenCalled();
  jest.mocked(Api.generatePoolInviteLinkForStandard).mockResolvedValueOnce('link');
  expect(await shareLink(target)).toMatchObject({ title: 'Join the Acme workspace on Zelfor' });
});

test('a link that comes when the panel has been closed opens nothing over what came next', async () => {
  let answer = (_link: string) => {};
  // A promise runs its executor at once, so answer is already the real resolve when the hook asks
  // for the link.
  jest.mocked(Api.generatePoolInviteLinkForStandard).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  jest.mocked(shareMessage).mockClear();
  const hook = () => useShareInviteLink(useInviteLinkMessageConfigGenerator(target), target);
  const { result, unmount } = await renderHook(hook, { wrapper });
  // Not awaited here: it can't finish before answer is called, and the panel has to close first.
  const sharing = result.current.shareInviteLink();
  await unmount();
  answer('link');
  await sharing;
  // Longer than the 100 ms of Android, so a sheet that had been scheduled would have come by now.
  await new Promise((resolve) => setTimeout(resolve, 150));
  expect(shareMessage).not.toHaveBeenCalled();
});
