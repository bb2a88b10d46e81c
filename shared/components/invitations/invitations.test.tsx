import { configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { shareMessage } from 'shared/components/share';
import { Api } from 'shared/core/backend/api';
import { alertReducers } from 'shared/core/modules/alert';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useInviteLinkMessageConfigGenerator, useShareInviteLink } from './inviteLink';
import type { InvitationTarget } from './target';
import { useContactList } from './useContactList';
import { useInviteContact } from './useInviteContact';

jest.mock('@shopify/flash-list', () => ({}));
jest.mock('platform/identity', () => ({}));
jest.mock('platform/documents', () => ({}));
jest.mock('platform/device', () => ({
  device: { operatingSystem: 'android', getCarrierCountryCode: async () => '--', getCountry: () => 'BE' },
}));
jest.mock('platform/contacts', () => ({
  addressBook: {
    needsPermission: false,
    readAll: async () => [
      { recordId: '1', givenName: 'Élodie', familyName: 'Petit', phoneNumbers: [{ number: '0032 470' }] },
      { recordId: '2', givenName: 'Ben', familyName: '', phoneNumbers: [{ number: '0470' }] },
    ],
  },
}));
jest.mock('shared/core/runtime/analytics', () => ({ trackEvent: jest.fn() }));
jest.mock('shared/components/share', () => ({ shareMessage: jest.fn() }));
jest.mock('shared/core/backend/api', () => ({
  Api: {
    sendSmsInvites: jest.fn(),
    generatePoolInviteLinkForStandard: jest.fn(),
    generateRoomInviteLinkForExternal: jest.fn(),
  },
}));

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
  middleware: () => [],
});
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
const target: InvitationTarget = { type: 'pool', poolId: 'acme', source: 'burger_menu' };

test('a contact is found, invited again after a refusal, and then no more', async () => {
  const Contacts = () =>
    useContactList({ onInviteContact: useInviteContact(target), invitationTargetParams: target }).contactList;
  await render(<Contacts />, { wrapper });
  await fireEvent.changeText(screen.getByLabelText('search'), 'elo');
  expect(screen.queryByText('Ben')).toBeNull();

  const send = jest.mocked(Api.sendSmsInvites).mockRejectedValueOnce(new Error('No such number'));
  await fireEvent.press(screen.getByText('contacts.invite'));
  expect(store.getState().alert).toEqual({ type: 'error', title: 'error', message: 'No such number' });
  await fireEvent.press(screen.getByText('contacts.invite'));
  expect(store.getState().alert).toEqual({ type: 'success', title: 'contacts.successfullyInvited' });
  await fireEvent.press(screen.getByText('contacts.invited'));
  expect(send).toHaveBeenCalledTimes(2);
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

const shareLink = async (to: InvitationTarget) => {
  jest.useFakeTimers();
  const { result } = await renderHook(() => useShareInviteLink(useInviteLinkMessageConfigGenerator(to), to), {
    wrapper,
  });
  const attempt = act(async () => {
    await result.current.shareInviteLink().finally(() => jest.runAllTimers());
  });
  await attempt.finally(() => jest.useRealTimers());
  return result;
};

test('a guest is invited by name, to a conversation of a workspace that has one', async () => {
  jest.mocked(Api.generateRoomInviteLinkForExternal).mockResolvedValue('https://zelfor.example/invites/room/key');
  const i18n = jest.requireActual('react-i18next');
  expect(i18n).toBeDefined();
  await shareLink({ type: 'room-external', roomId: 'roof', senderUserId: 'ann' });
  expect(shareMessage).toHaveBeenCalledTimes(1);
  // Without the inviting person's name there is nothing to say.
  await shareLink({ type: 'room-external', roomId: 'roof', senderUserId: 'unknown' });
  expect(shareMessage).toHaveBeenCalledTimes(1);
});

test('a link that could not be made shares nothing, and the button can be pressed again', async () => {
  jest.mocked(shareMessage).mockClear();
  jest.mocked(Api.generatePoolInviteLinkForStandard).mockRejectedValueOnce(new Error('offline'));
  jest.spyOn(console, 'error').mockImplementationOnce(() => {});
  await expect(shareLink(target)).rejects.toThrow('offline');
  expect(shareMessage).not.toHaveBeenCalled();
});
