import type { Message } from '../live/session';

type WireDocument = { name: string; updateTime: string; fields: object };
export type ServerMessage = {
  targetChange?: { targetChangeType: string; targetIds: number[]; resumeToken?: string; readTime?: string };
  documentChange?: { document: WireDocument; targetIds: number[]; removedTargetIds: number[] };
  documentDelete?: { document: string; removedTargetIds: number[]; readTime?: string };
};

/** What the SDK makes of the server's messages: its copies of the documents, and which of them belong to each target. */
export function createModelClient() {
  const copies = new Map<string, { readonly updateTime: string; readonly fields?: object }>();
  const targets = new Map<number, Set<string>>();
  const resumeTokens = new Map<number, string | undefined>();
  /** Those that the server has answered on this connection. */
  const answered = new Set<number>();
  /** What the server has told but not completed yet. */
  let incomplete: ServerMessage[] = [];

  /** Of two states it keeps the newer one. */
  const keep = (name: string, updateTime: string, fields?: object) => {
    if (updateTime > (copies.get(name)?.updateTime ?? '')) copies.set(name, { updateTime, fields });
  };
  const membersOf = (id: number) => {
    const members = targets.get(id) ?? new Set();
    targets.set(id, members);
    return members;
  };

  return {
    resumeTokenOf: (id: number) => resumeTokens.get(id),
    sizeOf: (id: number) => membersOf(id).size,
    /** The fields of the target's documents by name. */
    shows: (id: number) => Object.fromEntries([...membersOf(id)].map((name) => [name, copies.get(name)?.fields])),

    /** Goes on over another connection, with what was completed on the one before. */
    reconnect() {
      incomplete = [];
      answered.clear();
    },

    receive(messages: readonly Message[]) {
      incomplete.push(...(messages as ServerMessage[]));
      const end = incomplete.findLastIndex(({ targetChange }) => targetChange?.readTime) + 1;
      for (const { targetChange, documentChange, documentDelete } of incomplete.splice(0, end)) {
        if (targetChange) {
          const { targetChangeType, targetIds, resumeToken } = targetChange;
          if (targetChangeType === 'ADD') for (const id of targetIds) answered.add(id);
          if (targetChangeType === 'RESET') for (const id of targetIds) membersOf(id).clear();
          if (resumeToken)
            for (const id of targetIds.length > 0 ? targetIds : answered) resumeTokens.set(id, resumeToken);
        }
        if (documentChange) {
          const { document, targetIds, removedTargetIds } = documentChange;
          keep(document.name, document.updateTime, document.fields);
          for (const id of targetIds) membersOf(id).add(document.name);
          for (const id of removedTargetIds) membersOf(id).delete(document.name);
        }
        if (documentDelete) {
          const { document, removedTargetIds, readTime } = documentDelete;
          if (readTime) keep(document, readTime);
          else copies.delete(document);
          for (const id of removedTargetIds) membersOf(id).delete(document);
        }
      }
    },
  };
}
