import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Sent } from '../service/outside/types';
import type { ServiceSettings } from '../service/settings';
import type { Ask, Commands, Reply } from './backEndProcess';

type Settings = Partial<Pick<ServiceSettings, 'publicUrl' | 'appFolder' | 'versionLimits'>>;
type Asynchronous<Command extends (...values: never[]) => unknown> = (
  ...values: Parameters<Command>
) => Promise<ReturnType<Command>>;

/** A real back end in a process and a data folder of its own. Times are dates on both sides. */
export type BackEnd = {
  readonly url: string;
  /** Writes the whole document, past all access rules. */
  write: Asynchronous<Commands['write']>;
  read: Asynchronous<Commands['read']>;
  readAll: Asynchronous<Commands['readAll']>;
  remove: Asynchronous<Commands['remove']>;
  createAccount: Asynchronous<Commands['createAccount']>;
  customToken: Asynchronous<Commands['customToken']>;
  /** What it sent to the outside world, newest first: the codes and mails that a person would wait for. */
  sent<Kind extends Sent['kind']>(kind: Kind): Promise<readonly (Extract<Sent, { kind: Kind }> & { at: Date })[]>;
  peakMemory: Asynchronous<Commands['peakMemory']>;
  /** Ends the process at once, in the middle of whatever it does. */
  kill(): Promise<void>;
  /** Starts it again at the same address with the same data. */
  restart(settings?: Settings): Promise<void>;
  /** Ends it and removes its data. */
  stop(): Promise<void>;
};

export async function startBackEnd(settings: Settings = {}): Promise<BackEnd> {
  const dataFolder = await mkdtemp(join(tmpdir(), 'back-end-'));
  let running = await startProcess({ host: '127.0.0.1', port: 0, dataFolder, ...settings });
  const { url } = running;
  const port = Number(url.slice(url.lastIndexOf(':') + 1));
  const ask =
    <Name extends keyof Commands>(command: Name) =>
    (...values: Parameters<Commands[Name]>) =>
      running.ask(command, values) as Promise<ReturnType<Commands[Name]>>;

  return {
    url,
    write: ask('write'),
    read: ask('read'),
    readAll: ask('readAll'),
    remove: ask('remove'),
    createAccount: ask('createAccount'),
    customToken: ask('customToken'),
    sent: ask('sent') as BackEnd['sent'],
    peakMemory: ask('peakMemory'),
    kill: () => running.kill(),
    async restart(changed) {
      await running.kill();
      Object.assign(settings, changed);
      running = await startProcess({ host: '127.0.0.1', port, dataFolder, ...settings });
    },
    async stop() {
      await running.kill();
      await rm(dataFolder, { recursive: true });
    },
  };
}

async function startProcess(settings: ServiceSettings) {
  const child: ChildProcess = fork(join(__dirname, 'backEndProcess.ts'), [JSON.stringify(settings)], {
    cwd: join(__dirname, '..'),
    execArgv: ['--import', 'tsx'],
    serialization: 'advanced',
  });
  const exited = once(child, 'exit');
  const waiting = new Map<number, { resolve(result: unknown): void; reject(error: Error): void }>();
  let lastId = 0;

  const url = await new Promise<string>((resolve, reject) => {
    child.on('message', (message: Reply) => {
      if ('url' in message) return resolve(message.url);
      const asked = waiting.get(message.id);
      waiting.delete(message.id);
      if ('error' in message) asked?.reject(new Error(message.error));
      else asked?.resolve(toThisRealm(message.result));
    });
    void exited.then(() => {
      const error = new Error('The back end has ended');
      reject(error);
      for (const asked of waiting.values()) asked.reject(error);
    });
  });

  return {
    url,
    ask: (command: Ask['command'], values: unknown[]) =>
      new Promise<unknown>((resolve, reject) => {
        const id = ++lastId;
        waiting.set(id, { resolve, reject });
        child.send({ id, command, values } satisfies Ask, (error) => error && reject(error));
      }),
    async kill() {
      child.kill('SIGKILL');
      await exited;
    },
  };
}

/** A test runs in a realm of its own, where a date that came from outside is no `Date` and a record no `Object`. */
function toThisRealm(value: unknown): unknown {
  if (Array.isArray(value)) return Array.from(value, toThisRealm);
  switch (Object.prototype.toString.call(value)) {
    case '[object Date]':
      return new Date(Number(value));
    case '[object Object]':
      return Object.fromEntries(Object.entries(value as object).map(([key, item]) => [key, toThisRealm(item)]));
    default:
      return value;
  }
}
