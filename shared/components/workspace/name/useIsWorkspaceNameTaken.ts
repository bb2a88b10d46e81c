import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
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

/** Nobody is left waiting longer without a word. The answer counts whenever it comes. */
const PATIENCE_MS = 10_000;

function useIsLate(name: string, isWaiting: boolean): boolean {
  const [lateName, setLateName] = useState<string>();
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => setLateName(name), PATIENCE_MS);
    return () => {
      clearTimeout(timer);
      setLateName(undefined);
    };
  }, [name, isWaiting]);
  return lateName === name;
}

const getKey = (name: string) => ['isWorkspaceNameTaken', name];

/** Asks once the name has stayed the same for a moment. Names that were asked for before are answered at once. */
export function useIsWorkspaceNameTaken(name: string, enabled = true): Availability {
  const asked = useDebounce(name);
  const isSettled = asked === name;
  const { data, failureCount, isPending, refetch } = useQuery({
    queryKey: getKey(asked),
    queryFn: () => Api.isWorkspaceNameTaken(asked),
    enabled: enabled && isSettled,
    // Without an answer nobody gets any further, so it's asked until there is one.
    retry: true,
    // It would silently wait for the network otherwise, and the person with it.
    networkMode: 'always',
  });
  const isWaiting = isPending && enabled;
  const isLate = useIsLate(asked, isWaiting);
  const isUnanswered = isWaiting && (isLate || failureCount > 0);
  const isOnline = useSelector(selectIsInternetReachable);
  useUpdate(() => {
    if (isOnline && isUnanswered) void refetch();
  }, [isOnline]);
  return {
    error: useApiError(isUnanswered, 'serverError'),
    loading: isWaiting || !isSettled,
    isTaken: data,
  };
}

/** Gives the function that asks afresh about a name whose answer may not hold any more. */
export function useAskWorkspaceNameAgain(): (name: string) => void {
  const queryClient = useQueryClient();
  return (name) => void queryClient.invalidateQueries({ queryKey: getKey(name) });
}
