import { type Dispatch, type SetStateAction, useRef } from 'react';
import type { SelectableUser } from 'shared/components/members';
import { useUpdate } from 'shared/uiKit/hooks';

type Users = readonly SelectableUser[];

type Options = {
  /** Who is in the room, as it stands. */
  preselectedUsers: Users;
  setSelectedUsers: Dispatch<SetStateAction<Users>>;
};

const without = (users: Users, others: Users): Users => {
  const otherIds = new Set(others.map(({ id }) => id));
  return users.filter(({ id }) => !otherIds.has(id));
};

/** Lets whoever colleagues add and remove meanwhile come and go in a choice, which otherwise stays as it is. */
export function useConcurrentUserSelectionUpdate({ preselectedUsers, setSelectedUsers }: Options): void {
  const previous = useRef(preselectedUsers);
  useUpdate(() => {
    const removed = without(previous.current, preselectedUsers);
    const added = without(preselectedUsers, previous.current);
    previous.current = preselectedUsers;
    if (removed.length + added.length === 0) return;
    setSelectedUsers((selected) => [...without(selected, removed), ...without(added, selected)]);
  }, [preselectedUsers]);
}
