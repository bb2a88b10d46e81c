import { Console } from 'node:console';
import { createWriteStream } from 'node:fs';
import { join } from 'node:path';
import { PassThrough } from 'node:stream';
import { type Context, Script } from 'node:vm';
import { buildSync } from 'esbuild';
import * as fakeDatabases from 'fake-indexeddb';
import { browserBundle } from './bundling';
import ClientEnvironment from './clientEnvironment';
import type { Network } from './network';

/** How much faster than others the app's timers run: nobody wants to wait for its pauses. */
const HASTE = 8;

/** Once for all phones and all starts, which then take a tenth of a second each. */
export function bundleApp(entryPoint: string): Script {
  const { outputFiles } = buildSync({
    entryPoints: [entryPoint],
    absWorkingDir: join(__dirname, '..'),
    ...browserBundle,
    globalName: 'phoneApp',
    define: { 'process.env.NODE_ENV': '"test"', __DEV__: 'true' },
  });
  return new Script(outputFiles[0]?.text ?? '', { filename: 'app.js' });
}

/** What the app finds when it starts again. */
type Storage = { databases: IDBFactory; texts: Record<string, string>; keepsDocuments: boolean };
/** By how much the phone is ahead of everybody else. */
type Clock = { errorMs: number };

/** Tells the phone's time wherever a date is made from nothing. */
const setBy = (clock: Clock, RightDate: DateConstructor): DateConstructor =>
  new Proxy(RightDate, {
    construct: (target, values, newTarget) =>
      Reflect.construct(target, values.length > 0 ? values : [target.now() + clock.errorMs], newTarget),
    get: (target, name) => (name === 'now' ? () => target.now() + clock.errorMs : Reflect.get(target, name)),
  });

const SCREEN = { clientWidth: { value: 400 }, clientHeight: { value: 800 } };

const never = new Promise<never>(() => {});

/** Runs the app in a world of its own. A process that has ended neither does anything nor hears of anything. */
async function startProcess<App>(
  script: Script,
  { backEndUrl, link = '/' }: { backEndUrl: string; link?: string },
  { clock, log, storage }: { clock: Clock; log: Console; storage: Storage },
) {
  // It asks for no more than this of all that a test runner would tell it.
  const settings = { projectConfig: { globals: {}, testEnvironmentOptions: {} } } as never;
  const environment = new ClientEnvironment(settings, { console: log } as never);
  await environment.setup();
  const window = environment.global as unknown as typeof globalThis & { phoneApp: App };
  const { clearTimeout, fetch, setInterval, setTimeout } = window;
  const connections = new Set<IDBDatabase>();
  let isAlive = true;

  const hurry =
    (setTimer: typeof setTimeout | typeof setInterval) =>
    (run: () => void, pause = 0, ...values: unknown[]) =>
      isAlive ? setTimer(run, pause / HASTE, ...values) : 0;
  Object.defineProperties(window.document.documentElement, SCREEN);
  window.history.replaceState(null, '', link);
  Object.assign(window, fakeDatabases, {
    Date: setBy(clock, window.Date),
    setTimeout: hurry(setTimeout),
    setInterval: hurry(setInterval),
    fetch: async (...request: Parameters<typeof fetch>) => {
      const answer = isAlive ? await fetch(...request) : await never;
      return isAlive ? answer : never;
    },
    // Nothing hovers over a phone.
    matchMedia: (query: string) => ({ matches: query === '(pointer: coarse)' }),
    indexedDB: {
      open(name: string, version?: number) {
        if (!isAlive) return new EventTarget();
        const request = storage.databases.open(name, version);
        request.addEventListener('success', () => connections.add(request.result));
        return request;
      },
      deleteDatabase: (name: string) => storage.databases.deleteDatabase(name),
    },
  });
  if (storage.keepsDocuments) {
    // By these, tabs agree on whose documents they keep. Here there is only one.
    const locks = {
      request: async (_name: string, ...options: unknown[]) => (options.at(-1) as (lock: object) => unknown)({}),
      query: async () => ({}),
    };
    Object.defineProperty(window.navigator, 'locks', { value: locks });
  }
  for (const [key, text] of Object.entries(storage.texts)) window.localStorage.setItem(key, text);
  window.process.env.EXPO_PUBLIC_BACK_END = backEndUrl;
  script.runInContext(environment.getVmContext() as Context);

  return {
    app: window.phoneApp,
    end() {
      window.dispatchEvent(new window.Event('pagehide'));
      isAlive = false;
      storage.texts = { ...window.localStorage };
      for (const connection of connections) connection.close();
      // The window isn't closed: what the app is doing at this moment would fail for want of a document.
      for (let timer = Number(setTimeout(() => {})); timer > 0; timer -= 1) clearTimeout(timer);
    },
  };
}

/** The app says a lot, which only matters when something went wrong: LOG=… names a folder for it. */
function openLog(name: string): Console {
  const folder = process.env.LOG;
  return new Console(folder ? createWriteStream(join(folder, `${name}.log`)) : new PassThrough().resume());
}

type Options = {
  /** As a browser does. Otherwise the app reads all live documents anew when it starts again. */
  keepsDocuments?: boolean;
};

/** A phone with the app, which may end at any moment. What it had stored is there when it starts again. */
export async function createPhone<App>(
  script: Script,
  network: Network,
  name: string,
  { keepsDocuments = false }: Options = {},
) {
  const log = openLog(name);
  const storage: Storage = { databases: new fakeDatabases.IDBFactory(), texts: {}, keepsDocuments };
  const clock: Clock = { errorMs: 0 };
  const start = (link?: string) =>
    startProcess<App>(script, { backEndUrl: network.url, link }, { clock, log, storage });
  let running = await start();
  return {
    clock,
    log,
    network,
    get app() {
      return running.app;
    },
    /** By a link, if one is given: the part of its address that comes after the host. */
    async restartApp(link?: string) {
      running.end();
      // Its connections break off with it.
      network.cut();
      network.restore();
      running = await start(link);
    },
    end: () => running.end(),
  };
}

export type Phone<App> = Awaited<ReturnType<typeof createPhone<App>>>;
