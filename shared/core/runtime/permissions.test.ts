/*
 * Checks the listener list and the two static helpers that condense statuses, against a platform
 * that grants every request.
 */
import { Permissions, permissions } from './permissions';

jest.mock('platform/permissions', () => ({ devicePermissions: { request: async () => 'granted' } }));

test('listeners hear of every request until they leave', async () => {
  const listener = jest.fn();
  const other = jest.fn();
  const leave = permissions.addOnPermissionRequestListener(listener);
  permissions.addOnPermissionRequestListener(other);
  await expect(permissions.request('camera')).resolves.toBe('granted');
  leave();
  // Leaving twice must be harmless: the second call finds the listener gone, and a splice at -1
  // would remove `other`, the last in the list.
  leave();
  await permissions.request('camera');
  expect(listener).toHaveBeenCalledTimes(1);
  expect(other).toHaveBeenCalledTimes(2);
});

test('the worst of several permissions decides', () => {
  expect(Permissions.reduceMultiplePermissionStatus({ camera: 'granted', location: 'blocked' })).toBe('blocked');
  expect(Permissions.reduceMultiplePermissionStatus({})).toBe('granted');
});

test('a limited permission counts unless all of it is needed', () => {
  expect(Permissions.convertStatusToBoolean('limited')).toBe(true);
  expect(Permissions.convertStatusToBoolean('limited', false)).toBe(false);
});
