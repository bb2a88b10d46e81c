import { useSelector } from 'react-redux';
import { useAuth } from 'shared/core/modules/actor';
import { selectInviteState, selectIsInternetReachable } from 'shared/core/modules/app';
import { selectHasRecentlySkippedSSO } from 'shared/core/modules/memory';
import { useUpdate } from 'shared/uiKit/hooks';
import { useSSOProvider } from './authenticationFlow';

/** Whether people have to secure their account before they go on: their company has a single sign-on that they didn't use. */
export function useShouldElevateToSSO(): boolean {
  const auth = useAuth();
  const { data, refetch } = useSSOProvider(auth?.email ?? '');
  const isOnline = useSelector(selectIsInternetReachable);
  const hasJoined = useSelector(selectInviteState).status === 'joined';
  const hasRecentlySkipped = useSelector(selectHasRecentlySkippedSSO);
  // After a start without network nobody knows yet, and whoever joins a company comes under its rules.
  useUpdate(() => {
    if (auth?.email && isOnline && (!data || hasJoined)) void refetch();
  }, [isOnline, hasJoined]);

  if (!auth?.email || !data?.provider) return false;
  const { id, skippable } = data.provider;
  return auth.providerId !== id && !(skippable && hasRecentlySkipped);
}
