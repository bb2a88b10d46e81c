import { useCallback } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { User } from 'shared/core/domain/user';
import { selectUsers, UserActions } from 'shared/core/modules/user';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';

/** By user id. */
export type UsersById = Readonly<Record<string, User>>;

/**
 * Gives the known ones of the users, and has the others fetched. Who drew with the answer is drawn again when they have
 * arrived.
 */
export function useGetOrLoadUsers(): (userIds: readonly string[]) => UsersById {
  const dispatch = useDispatch();
  const users: UsersById = useSelector(selectUsers);
  return useCallback(
    (userIds) => {
      const known: Record<string, User> = {};
      const unknownIds: string[] = [];
      for (const userId of userIds) {
        const user = users[userId];
        if (user) known[userId] = user;
        else unknownIds.push(userId);
      }
      // It's called by what is being drawn, which is no time to change the state.
      if (unknownIds.length > 0) {
        executeAfterStatePropagation(() => {
          for (const userId of unknownIds) dispatch(UserActions.loadUser(userId));
        });
      }
      return known;
    },
    [dispatch, users],
  );
}
