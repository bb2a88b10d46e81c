import { useQuery } from '@tanstack/react-query';
import { useSelector } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { useApiError } from 'shared/core/modules/apiCalls';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { useDebounce, useUpdate } from 'shared/uiKit/hooks';

type Availability = {
  /** Translated; empty without an error. */
  readonly error: string;
  readonly loading: boolean;
  /** Absent before the answer. */
  readonly isTaken?: boolean;
};

/** Asks once the name has stayed the same for a moment. Names that were asked for before are answered at once. */
export function useIsWorkspaceNameTaken(name: string, enabled = true): Availability {
  const asked = useDebounce(name);
  const isSettled = asked === name;
  const { data, error, isPending, refetch } = useQuery({
    queryKey: ['isWorkspaceNameTaken', asked],
    queryFn: () => Api.isWorkspaceNameTaken(asked),
    enabled: enabled && isSettled,
    // It would silently wait for the network otherwise, and the person with it.
    networkMode: 'always',
  });
  const isOnline = useSelector(selectIsInternetReachable);
  useUpdate(() => {
    if (isOnline && enabled && error) void refetch();
  }, [isOnline]);
  return {
    error: useApiError(error, 'serverError'),
    loading: (isPending && enabled) || !isSettled,
    isTaken: data,
  };
}
