import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { type PermissionStatus, permissions } from 'shared/core/runtime/permissions';
import { useMeshContextSetup } from 'shared/uiKit/hooks';
import { PermissionRequesterContext } from './PermissionRequesterContext';
import { useEnsurePermission } from './useEnsurePermission';

// The answer is what the request resolves to, and undefined says that no request may be made. A
// status given as an Error makes the read fail, which has to lead to asking instead of a
// rejection.
test.each<[status: PermissionStatus | Error, answer: PermissionStatus | undefined, result: string | undefined]>([
  ['granted', undefined, 'photo of Slab'],
  ['limited', undefined, 'photo of Slab'],
  ['denied', 'granted', 'photo of Slab'],
  ['blocked', 'blocked', undefined],
  [new Error('No answer'), 'granted', 'photo of Slab'],
])('with the status %s and the answer %s it gives %s', async (status, answer, result) => {
  jest.spyOn(console, 'error').mockImplementation();
  jest
    .spyOn(permissions, 'statusOf')
    .mockImplementation(async () => (status instanceof Error ? Promise.reject(status) : status));
  const request = jest.fn(async () => answer ?? 'denied');
  const wrapper = ({ children }: PropsWithChildren) => {
    // The context takes what useMeshContextSetup returns, a hook, so the wrapper has to be a
    // component and can't pass a plain object.
    const requester = useMeshContextSetup({
      request,
      currentPermissionRequest: undefined,
      clearCurrentPermissionRequest: () => {},
    });
    return <PermissionRequesterContext value={requester}>{children}</PermissionRequesterContext>;
  };
  const take = (subject: string) => `photo of ${subject}`;
  const hook = await renderHook(() => useEnsurePermission(take, 'camera', 'take-picture'), { wrapper });
  await expect(hook.result.current('Slab')).resolves.toBe(result);
  // Granted and limited must pass without a request; the other rows ask exactly once.
  expect(request).toHaveBeenCalledTimes(answer ? 1 : 0);
});
