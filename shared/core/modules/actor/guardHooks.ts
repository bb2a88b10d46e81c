import { useCallback } from 'react';
import { useSelector } from 'react-redux';
import { checkGuard, type GuardName, type GuardSubject } from '../../domain/permissions/guards';
import type { GuardResult } from '../../domain/permissions/types';
import { selectCurrentPoolId } from '../pool/selectors';
import { useActor } from './actorProvider';

/** Answers with the reason of a refusal, also about what is chosen only later, such as a message. */
function useGuard<Name extends GuardName>(name: Name): (...subject: GuardSubject<Name>) => GuardResult {
  const actor = useActor();
  const poolId = useSelector(selectCurrentPoolId);
  return useCallback(
    (...subject: GuardSubject<Name>) => checkGuard(name, actor, poolId, ...subject),
    [name, actor, poolId],
  );
}

/** Whether the user may do that in the current pool. */
const use = <Name extends GuardName>(name: Name, ...subject: GuardSubject<Name>): boolean =>
  useGuard(name)(...subject)[0];

/** For screens, while they draw. */
export const GuardHooks = { use, useGuard };
