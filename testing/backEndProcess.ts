import type { Fields } from '../service/documents/types';
import type { Identity } from '../service/identity/types';
import type { Sent } from '../service/outside/types';
import { type Service, startService } from '../service/service';
import type { ServiceSettings } from '../service/settings';

/** What the tests' side may ask of this process. Results are copied, so nothing else crosses. */
const createCommands = ({ documents, identity, outside }: Service) => ({
  write: (path: string, fields: Fields) => void documents.set(path, fields),
  read: (path: string) => documents.get(path)?.fields,
  /** All documents of a collection, each with its id among its fields. */
  readAll: (collection: string) =>
    documents.find({ collection }).map(({ path, fields }) => ({ ...fields, id: path.slice(collection.length + 1) })),
  remove: (path: string) => documents.delete(path),
  createAccount: (account: Parameters<Identity['createAccount']>[0]) => identity.createAccount(account),
  customToken: (userId: string) => identity.createCustomToken(userId),
  sent: (kind?: Sent['kind']) => outside.list(kind),
  /** The most that this process has ever taken, in MB. */
  peakMemory: () => process.resourceUsage().maxRSS / 1024,
});
export type Commands = ReturnType<typeof createCommands>;
export type Ask = { id: number; command: keyof Commands; values: unknown[] };
export type Reply = { url: string } | { id: number; result: unknown } | { id: number; error: string };

const reply = (message: Reply) => process.send?.(message);

// Nobody is left to use or to stop this process once the tests have ended, however they did.
process.on('disconnect', () => process.exit());

const settings = JSON.parse(process.argv[2] ?? '') as ServiceSettings;
startService(settings).then((service) => {
  const commands = createCommands(service) as Record<string, (...values: unknown[]) => unknown>;
  process.on('message', ({ id, command, values }: Ask) => {
    try {
      reply({ id, result: commands[command]?.(...values) });
    } catch (error) {
      reply({ id, error: String(error) });
    }
  });
  reply({ url: service.url });
});
