import { createContext, type PropsWithChildren, useContext, useEffect, useMemo, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { FirestorePoolMemberPreview } from '../../backend/documents';
import type { Actor } from '../../domain/permissions/types';
import { selectCurrentUserIsSuperadmin } from '../user/selectors';
import { setActor } from './actions';
import { useAuth } from './authProvider';

type Pools = Actor['claims']['pools'];

const noPools: Pools = {};

export const ActorContext = createContext<Actor | undefined>(undefined);

/** By pool id. Empty until the user's memberships have arrived. */
function useMemberships(userId: string | undefined): Pools {
  const [received, setReceived] = useState<{ userId: string; pools: Pools }>();

  useEffect(() => {
    if (!userId) return undefined;
    return FirestorePoolMemberPreview.memberships(userId, (members) => {
      const pools = Object.fromEntries(members.map(({ poolId, roles = [] }) => [poolId, { roles }]));
      setReceived({ userId, pools });
    });
  }, [userId]);

  // Not for a single render may somebody have the rights of who was signed in before.
  return received && received.userId === userId ? received.pools : noPools;
}

/** Belongs inside the providers of the store and of the authentication. */
export function ActorProvider({ children }: PropsWithChildren) {
  const userId = useAuth()?.id;
  const support = useSelector(selectCurrentUserIsSuperadmin);
  const pools = useMemberships(userId);
  const actor = useMemo(() => (userId ? { userId, claims: { support, pools } } : undefined), [userId, support, pools]);

  const dispatch = useDispatch();
  useEffect(() => {
    dispatch(setActor(actor));
  }, [dispatch, actor]);

  return <ActorContext value={actor}>{children}</ActorContext>;
}

/** Who asks to be allowed things. Nobody before a sign-in. */
export const useActor = (): Actor | undefined => useContext(ActorContext);
