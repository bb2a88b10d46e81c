import { weakMapMemoize } from '@reduxjs/toolkit';
import type { LogEvent, LogMessage, Message } from '../../domain/message';

/** Several similar logs, shown as one. */
export type LogGroup = Omit<LogMessage, 'event'> & {
  event: {
    type: 'group';
    groupedBy: LogEvent['type'];
    /** Oldest first. */
    messages: readonly LogMessage[];
  };
};

/** What a conversation shows. */
export type DisplayedMessage = Message | LogGroup;

const LONGEST_RUN_MS = 15 * 60 * 1000;

const isSingleLog = (message: DisplayedMessage): message is LogMessage =>
  message.type === 'log' && message.event.type !== 'group';

/** Records that one person creates from one schema in one go. */
function belongsTo(run: readonly LogMessage[], { createdAt, event, senderId }: LogMessage): boolean {
  const [first, last] = [run[0], run.at(-1)];
  return (
    event.type === 'folderCreated' &&
    last?.event.type === 'folderCreated' &&
    last.event.schemaId === event.schemaId &&
    last.senderId === senderId &&
    first !== undefined &&
    createdAt.getTime() - first.createdAt.getTime() < LONGEST_RUN_MS
  );
}

/** The same logs always give the same group, so that its row is drawn again only when one of them changes. */
const toGroup = weakMapMemoize((first: LogMessage, ...others: LogMessage[]): LogGroup => {
  const { id, roomId, senderId, createdAt, updatedAt, type, event } = first;
  const messages = [first, ...others];
  return {
    id,
    roomId,
    senderId,
    createdAt,
    updatedAt,
    type,
    event: { type: 'group', groupedBy: event.type, messages },
  };
});

/** Takes messages oldest first and gives them newest first. */
export function groupSimilarLogs(messages: readonly DisplayedMessage[]): DisplayedMessage[] {
  const rows: DisplayedMessage[] = [];
  let run: LogMessage[] = [];
  const endRun = () => {
    const [first, ...others] = run;
    if (first) rows.push(others.length > 0 ? toGroup(first, ...others) : first);
    run = [];
  };
  for (const message of messages) {
    if (!isSingleLog(message)) {
      endRun();
      rows.push(message);
      continue;
    }
    if (!belongsTo(run, message)) endRun();
    run.push(message);
  }
  endRun();
  return rows.reverse();
}

/** The records to which a log leads. */
export function getRecordIds(event: LogEvent | LogGroup['event']): string[] {
  if (event.type === 'group') return event.messages.flatMap((message) => getRecordIds(message.event));
  if (event.type === 'internalMemberJoinedPool' || event.relatedRessourceDeleted) return [];
  if (event.type === 'workflowMessage') return event.source ? [event.source.id] : [];
  return [event.folderId];
}
