/*
 * Renders the tracking hooks with the tracker mocked and compares the events that reached it, in
 * their order; the selector for the login page is called directly. Clearing the mock doesn't clear
 * the last page, which the hooks' module remembers, so the page test counts on being the first
 * here to track one.
 */
import { render, renderHook } from '@testing-library/react-native';
import { trackEvent } from '../../runtime/analytics';
import type { AppSlice, InviteState } from '../app/types';
import { useTrackEventOnce, useTrackEventOnceConditionnally, useTrackEventOnceWithData, useTrackPage } from './hooks';
import { selectTrackDataViewLoginPhone } from './selectors';

jest.mock('../../runtime/analytics', () => ({ trackEvent: jest.fn() }));
const tracked = () => jest.mocked(trackEvent).mock.calls.map(([event]) => event);
beforeEach(() => jest.mocked(trackEvent).mockClear());

/**
 * A new object at each call, so that equal content is told apart from the same object.
 */
const home = (pool_id: string) => ({ eventName: 'View Home', pool_id });

test('an event goes out when it comes and when its content changes, not when it is merely made again', async () => {
  const { rerender } = await renderHook(useTrackEventOnceWithData, { initialProps: home('a') });
  // The first repeats what was there and sends nothing. Undefined sends nothing either, but it
  // counts as a change, so that the second b goes out again.
  for (const event of [home('a'), home('b'), undefined, home('b')]) await rerender(event);
  expect(tracked()).toEqual([home('a'), home('b'), home('b')]);
});

test('an event goes out each time its condition becomes true', async () => {
  const use = (condition: boolean) => useTrackEventOnceConditionnally(home('a'), condition);
  const { rerender } = await renderHook(use, { initialProps: true });
  // The first draw has sent one event already. True again adds none, and false only makes way for
  // the next true.
  for (const condition of [true, false, true]) await rerender(condition);
  expect(tracked()).toEqual([home('a'), home('a')]);
});

test('an event that goes out once never goes out again', async () => {
  const { rerender } = await renderHook(useTrackEventOnce, { initialProps: home('a') });
  await rerender(home('b'));
  expect(tracked()).toEqual([home('a')]);
});

function Inner() {
  useTrackPage('Folder');
  return null;
}
function Outer({ roomId, shouldTrack }: { roomId: string; shouldTrack?: boolean }) {
  useTrackPage('Room', { identifier: roomId, shouldTrack });
  return <Inner />;
}

test('a page comes before the page inside it, and each knows the one before', async () => {
  const { rerender } = await render(<Outer roomId="a" />);
  await rerender(<Outer roomId="a" />);
  // Room b is drawn but not tracked, so Folder remains the last page. Turning tracking on is a
  // change in itself, and the next draw sends the view although the room is the same.
  await rerender(<Outer roomId="b" shouldTrack={false} />);
  await rerender(<Outer roomId="b" />);
  expect(tracked().map(({ page, last_tracked_page }) => [last_tracked_page, page])).toEqual([
    [undefined, 'Room'],
    ['Room', 'Folder'],
    ['Folder', 'Room'],
  ]);
});

/**
 * Both kinds of invitation carry the pool's id, yet the one to a room must report only the room's.
 */
const invitation = { key: 'k', poolId: 'p' };
test.each<[InviteState, object]>([
  [{ status: 'unknown' }, { origin: 'organic' }],
  [
    { ...invitation, status: 'valid', type: 'pool', poolName: 'P' },
    { origin: 'pool_invitation', pool_id: 'p' },
  ],
  [
    { ...invitation, status: 'valid', type: 'room', roomId: 'r', roomName: 'R' },
    { origin: 'room_invitation', room_id: 'r' },
  ],
])('who comes to sign in: %j', (inviteState, data) => {
  const state = { app: { inviteState } } as AppSlice;
  expect(selectTrackDataViewLoginPhone(state)).toEqual({ eventName: 'View Login Phone', ...data });
});
