import { randomUUID } from 'node:crypto';
import type { Database } from '../database';
import type { Stream } from '../http/stream';
import type { Sent } from './types';

const WAITING_PER_USER = 50;

type Notification = Extract<Sent, { kind: 'notification' }>;

/** Notifications wait in the database until their transaction is over and one of the user's devices listens. */
export function createNotifications(database: Database) {
  database.exec(`
    CREATE TABLE IF NOT EXISTS outside_waiting_notifications (
      id INTEGER PRIMARY KEY AUTOINCREMENT, user_id TEXT NOT NULL, content TEXT NOT NULL);
    CREATE INDEX IF NOT EXISTS outside_waiting_notifications_by_user ON outside_waiting_notifications (user_id, id);
  `);
  const insert = database.prepare('INSERT INTO outside_waiting_notifications (user_id, content) VALUES (?, ?)');
  const trim = database.prepare(`
    DELETE FROM outside_waiting_notifications WHERE user_id = ?1 AND id <= (SELECT id FROM outside_waiting_notifications
      WHERE user_id = ?1 ORDER BY id DESC LIMIT 1 OFFSET ${WAITING_PER_USER})`);
  const take = database.prepare<{ id: number; content: string }>(
    'DELETE FROM outside_waiting_notifications WHERE user_id = ? RETURNING id, content',
  );

  const streams = new Map<string, Set<Stream>>();
  const notified = new Set<string>();

  const deliver = (userId: string) => {
    const listening = streams.get(userId);
    if (!listening) return;
    const waiting = take.all(userId).sort((one, other) => one.id - other.id);
    for (const { content } of waiting) for (const stream of listening) stream.write(JSON.parse(content));
  };
  database.onCommit(() => {
    const userIds = [...notified];
    notified.clear();
    userIds.forEach(deliver);
  });
  database.onRollback(() => notified.clear());

  return {
    /** Call it inside a transaction, whose end delivers. */
    add({ userId, title, text, data }: Notification): void {
      insert.run(userId, JSON.stringify({ id: randomUUID(), title, text, data }));
      trim.run(userId);
      notified.add(userId);
    },
    /** Hands over what waited, then everything new, until the returned function is called. */
    connect(userId: string, stream: Stream): () => void {
      const listening = streams.get(userId) ?? new Set();
      streams.set(userId, listening.add(stream));
      deliver(userId);
      return () => {
        listening.delete(stream);
        if (listening.size === 0) streams.delete(userId);
      };
    },
  };
}
