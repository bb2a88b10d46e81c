import type { MemberChange } from '../actions';

type PendingChange = { change: MemberChange; answered: Promise<void> };

/** Of one room whose members the user is changing. */
type Line = {
  /** Who is in the room, as far as the back end has said. */
  memberIds: ReadonlySet<string>;
  /** In the order in which they were made. */
  changes: readonly PendingChange[];
};

const lines = new Map<string, Line>();

function apply(memberIds: ReadonlySet<string>, { addedUserIds = [], removedUserIds = [] }: MemberChange) {
  const removed = new Set(removedUserIds);
  return new Set([...memberIds, ...addedUserIds].filter((userId) => !removed.has(userId)));
}

/**
 * Lets changes of the same members follow each other. The newest doesn't replace the others, as with `requestChange`: they
 * add up. One that is asked for again, because its answer was lost, must not undo a later one. Refused, it takes back what
 * it has shown, though nothing that the others still hope for.
 */
export function joinPendingMembers(change: MemberChange, shownMemberIds: readonly string[]) {
  const { roomId, addedUserIds = [], removedUserIds = [] } = change;
  const line: Line = lines.get(roomId) ?? { memberIds: new Set(shownMemberIds), changes: [] };
  lines.set(roomId, line);
  let settle = () => {};
  const answered = new Promise<void>((resolve) => {
    settle = resolve;
  });
  const turn = Promise.all(line.changes.map((earlier) => earlier.answered));
  line.changes = [...line.changes, { change, answered }];

  return {
    /** Settles when all earlier changes are answered. */
    turn,
    /** Takes note of who is in the room by now. */
    noteMembers(memberIds: readonly string[]): void {
      line.memberIds = new Set(memberIds);
    },
    /** To be called once, whatever came of the change. Says how those whom it named stand from then on. */
    leave(isDone: boolean): MemberChange {
      if (isDone) line.memberIds = apply(line.memberIds, change);
      line.changes = line.changes.filter((pending) => pending.change !== change);
      if (line.changes.length === 0) lines.delete(roomId);
      settle();
      const shown = line.changes.reduce((memberIds, pending) => apply(memberIds, pending.change), line.memberIds);
      const named = [...addedUserIds, ...removedUserIds];
      return {
        roomId,
        addedUserIds: named.filter((userId) => shown.has(userId)),
        removedUserIds: named.filter((userId) => !shown.has(userId)),
      };
    },
  };
}
