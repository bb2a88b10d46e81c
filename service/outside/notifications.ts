import { randomUUID } from 'node:crypto';
import type { Database } from '../database';
import type { Stream } from '../http/stream';
import type { Sent } from './types';

const KEPT_PER_USER = 50;

type Notification = Extract<Sent, { kind: 'notification' }>;
type Row = { id: number; content: string };
type Written = Pick<Notification, 'title' | 'text' | 'data'> & { id: string };

/** Of each conversation the latest will do: nobody wants all messages of a night one after the other. */
function keepLatestOfRooms(notifications: readonly Written[]): readonly Written[] {
  const latest = new Map(notifications.map((notification) => [notification.data.room_id, notification]));
  return notifications.filter(({ id, data }) => !data.room_id || latest.get(data.room_id)?.id === id);
}

/**
 * Notifications wait in the database until their transaction is over and one of the user's devices listens. They stay a
 * while longer: nobody can tell whether what is written to a connection still arrives.
 */
export function createNotifications(database: Database) {
  database.exec(`
    DROP TABLE IF EXISTS outside_waiting_notifications;
    CREATE TABLE IF NOT EXISTS outside_notifications (
      id INTEGER PRIMARY KEY AUTOINCREMENT, user_id TEXT NOT NULL, at INTEGER NOT NULL,
      is_sent INTEGER NOT NULL DEFAULT 0, content TEXT NOT NULL);
    CREATE INDEX IF NOT EXISTS outside_notifications_by_user ON outside_notifications (user_id, id);
  `);
  const insert = database.prepare('INSERT INTO outside_notifications (user_id, at, content) VALUES (?, ?, ?)');
  const trim = database.prepare(`
    DELETE FROM outside_notifications WHERE user_id = ?1 AND id <= (SELECT id FROM outside_notifications
      WHERE user_id = ?1 ORDER BY id DESC LIMIT 1 OFFSET ${KEPT_PER_USER})`);
  const select = database.prepare<Row>(
    'SELECT id, content FROM outside_notifications WHERE user_id = ? AND (is_sent = 0 OR at >= ?) ORDER BY id',
  );
  const markAsSent = database.prepare('UPDATE outside_notifications SET is_sent = 1 WHERE user_id = ?');
  const withdraw = database.prepare(
    "DELETE FROM outside_notifications WHERE user_id = ? AND json_extract(content, '$.data.room_id') = ?",
  );

  const streams = new Map<string, Set<Stream>>();
  const notified = new Set<string>();

  /** What no device has been told of yet, and all of the time since. */
  const take = (userId: string, since = Number.MAX_SAFE_INTEGER): readonly Written[] => {
    const rows = select.all(userId, since);
    if (rows.length > 0) markAsSent.run(userId);
    return rows.map(({ content }) => JSON.parse(content));
  };
  database.onCommit(() => {
    const userIds = [...notified];
    notified.clear();
    for (const userId of userIds) {
      // Somebody may have been signed out since the last one came.
      const listening = [...(streams.get(userId) ?? [])].filter((stream) => stream.goOn());
      if (listening.length === 0) continue;
      for (const notification of take(userId)) for (const stream of listening) stream.write(notification);
    }
  });
  database.onRollback(() => notified.clear());

  return {
    /** Call it inside a transaction, whose end delivers. */
    add({ userId, title, text, data }: Notification): void {
      insert.run(userId, Date.now(), JSON.stringify({ id: randomUUID(), title, text, data }));
      trim.run(userId);
      notified.add(userId);
    },
    /** Whoever has read a conversation needs no more news of it, on no device. */
    withdraw(userId: string, roomId: string): void {
      withdraw.run(userId, roomId);
    },
    /**
     * Hands over what waited, then everything new, until the returned function is called. A device that comes back says
     * for how many milliseconds it may have missed something.
     */
    connect(userId: string, stream: Stream, missedMs?: number): () => void {
      const listening = streams.get(userId) ?? new Set();
      streams.set(userId, listening.add(stream));
      const waiting = take(userId, missedMs === undefined ? undefined : Date.now() - missedMs);
      for (const notification of keepLatestOfRooms(waiting)) stream.write(notification);
      return () => {
        listening.delete(stream);
        if (listening.size === 0) streams.delete(userId);
      };
    },
  };
}
