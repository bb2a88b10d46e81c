/*
 * Runs the offline feature end to end in memory. A dispatched action passes through the bundle and
 * the task manager to an operation's `mutate`, which calls the server with the task's id as
 * request id, and the answer returns through a gate that closes when the client is killed. The
 * server tells clients nothing by itself: a test hands a snapshot to `receive`. Server and storage
 * outlive a client, so starting another on the same two is a restart.
 */
import {
  type Action,
  combineReducers,
  configureStore,
  createAction,
  createNextState,
  createReducer,
  type Reducer,
  Tuple,
} from '@reduxjs/toolkit';
import type { KeyValueStorage } from 'platform/storage/contract';
import createSagaMiddleware from 'redux-saga';
import { HttpError, NetworkError } from '../backend/errors';
import { createWorkflowChannel, enableBatching } from '../runtime/batching';
import {
  CreateOneOperationBuilder,
  CreateOperationBuilder,
  DeleteOneOperationBuilder,
  EditOneOperationBuilder,
  EditOperationBuilder,
} from './builders';
import { DeclareOfflineFeature } from './declareOfflineFeature';
import { handleTaskError } from './errorStrategy';
import { OfflineReduxBundle } from './reduxBundle';
import { TaskManagerUtils } from './taskManagerUtils';
import type { TestStorage } from './testStorage';
import { TestBrowser } from './testTabs';

/** For tests: a small feature, a back end that loses the network on command, and clients that can be killed. */

export type Note = { id: string; text: string; tags: { id: string; label: string }[]; updatedAt: Date };
type Notes = Readonly<Record<string, Note>>;

/**
 * Thrown both when a request doesn't arrive and when its answer is lost, so the client can't tell
 * which of the two happened.
 */
const createNetworkError = (path: string) =>
  new NetworkError('No network', { path, elapsedDurationMs: 0, cause: undefined });

/** The server refuses whatever has this in it. */
export const UNWANTED = '<unwanted>';

export class TestServer {
  /**
   * Replaced by each change and not edited in place, so a snapshot taken earlier keeps what it
   * showed.
   */
  notes: Notes = {};
  isReachable = true;
  /** How many of the next answers get lost on their way back. */
  answersToLose = 0;
  /** A network that is too bad for files may still do for the rest. */
  takesFiles = true;
  /** How long they are on their way. */
  uploadTurns = 0;
  /** Whether a refused repetition says what the first answer was. */
  repeatsAnswers = true;
  /** Names of the served calls with the user who made them. */
  readonly served: string[] = [];
  /**
   * By request id. Refused calls leave nothing here, so the same id may be tried again.
   */
  private readonly answers = new Map<string, unknown>();
  /**
   * A clock that moves one millisecond per change, so no two changes share an update time.
   */
  private time = Date.UTC(2026, 0, 1);
  private lastId = 0;

  /** What a live query would deliver now. */
  get snapshot(): Notes {
    return { ...this.notes };
  }

  /**
   * Notes and tags draw from the same count: a note `server-1` may have a tag `server-2`.
   */
  createId = () => {
    this.lastId += 1;
    return `server-${this.lastId}`;
  };

  /**
   * Works on a draft, so whatever throws in here leaves the notes as they were. The time returned
   * is the one the note now bears, by which a client can see its edit in a later snapshot.
   */
  change(id: string, change: (note: Note) => void): { updatedAt: Date } {
    this.time += 1;
    const updatedAt = new Date(this.time);
    this.notes = createNextState(this.notes, (notes: Record<string, Note>) => {
      const note = notes[id];
      if (!note) throw new HttpError(404, 'No such note');
      change(note);
      // Looked for after the change and in the whole note: an appended text may complete the
      // unwanted one, and a tag's label may hold it too.
      if (JSON.stringify(note).includes(UNWANTED)) throw new HttpError(400, UNWANTED);
      note.updatedAt = updatedAt;
    });
    return { updatedAt };
  }

  /**
   * Checks the text before storing, as the note is already in place when `change` could refuse it.
   * The empty change then replaces the epoch with the server's time.
   */
  add(text: string): string {
    if (text.includes(UNWANTED)) throw new HttpError(400, UNWANTED);
    const id = this.createId();
    this.notes = { ...this.notes, [id]: { id, text, tags: [], updatedAt: new Date(0) } };
    this.change(id, () => {});
    return id;
  }

  remove(id: string): void {
    const { [id]: removed, ...rest } = this.notes;
    if (!removed) throw new HttpError(404, 'No such note');
    this.notes = rest;
  }

  /**
   * The order decides what a failure means. Out of reach, nothing is done; a known request id is
   * refused without being served again; an answer is lost after the work is done and recorded.
   * With `answersToLose` at 1, a note is added, the client sees a network error, and its next try
   * with the same id gets the 409.
   */
  async call<Answer>(label: string, requestId: string, serve: () => Answer): Promise<Answer> {
    await new Promise((resolve) => setImmediate(resolve));
    if (!this.isReachable) throw createNetworkError(label);
    if (this.answers.has(requestId)) {
      // The first answer bears a `Date`, the repeated one a text such as
      // "2026-01-01T00:00:00.001Z". An answer of undefined is repeated as null.
      const repeated = this.repeatsAnswers && { result: this.answers.get(requestId) };
      throw new HttpError(409, 'Again', { code: 'DUPLICATE_REQUEST', ...repeated });
    }
    const answer = serve();
    this.served.push(label);
    // As JSON carries it.
    this.answers.set(requestId, JSON.parse(JSON.stringify(answer ?? null)));
    if (this.answersToLose > 0) {
      this.answersToLose -= 1;
      throw createNetworkError(label);
    }
    return answer;
  }

  async upload(): Promise<string> {
    // The network is looked at after the turns, so an upload also fails if the connection goes
    // while it is under way.
    for (let turn = 0; turn < this.uploadTurns; turn += 1) await new Promise((resolve) => setImmediate(resolve));
    if (!this.isReachable || !this.takesFiles) throw createNetworkError('upload');
    return 'uploaded';
  }
}

/**
 * Whoever awaits this stops there, without a result or an error, so no error handling runs in a
 * killed client.
 */
const untilForever = new Promise<never>(() => {});

const testError = createAction<unknown>('test/error');
export const signOut = createAction('test/signOut');

/**
 * One process of one user. With a `TestBrowser` as storage it is a tab beside others, otherwise it
 * has the device to itself.
 */
export function startClient(server: TestServer, storage: TestStorage, userId = 'anna') {
  const process = { isAlive: true, end: () => {} };
  // The executor runs at once, so `process.end` is the real one before `kill` can be called.
  const ended = new Promise<void>((resolve) => {
    process.end = resolve;
  });
  // Read anew at each call: a test signs the user out or changes them by setting `id`.
  const user = { restored: Promise.resolve(), id: userId as string | undefined, getId: () => user.id };

  /** A killed process hears no answer and writes nothing more. */
  const whileAlive = async <Result>(run: () => Promise<Result>): Promise<Result> => {
    if (!process.isAlive) return untilForever;
    // Success and failure are both wrapped, so that neither gets out before the second look at
    // `isAlive`. If the client is killed meanwhile, the server has done the work but the client
    // doesn't learn of it.
    const outcome = await run().then(
      (value) => () => value,
      (error) => () => {
        throw error;
      },
    );
    return process.isAlive ? outcome() : untilForever;
  };
  const ownStorage: KeyValueStorage = {
    getItem: <Value>(key: string) => whileAlive(() => storage.getItem<Value>(key)),
    setItem: (key, value) => whileAlive(() => storage.setItem(key, value)),
    removeItem: (key) => whileAlive(() => storage.removeItem(key)),
    ...(storage instanceof TestBrowser && {
      // `TestStorage` has no such method, so without a shared browser the key is left out.
      changeItem: (key, change) => whileAlive(() => storage.changeItem(key, change)),
    }),
  };
  const call = <Answer>(name: string, requestId: string, serve: () => Answer) =>
    whileAlive(async () => {
      // Checked when the call is sent, not when the task was made. The label names the user as
      // well, so `served` reads "create anna".
      if (!user.id) throw new HttpError(401, 'Nobody is signed in');
      return server.call(`${name} ${user.id}`, requestId, serve);
    });

  const utils = new TaskManagerUtils(
    ownStorage,
    handleTaskError,
    user,
    storage instanceof TestBrowser ? storage.openTab(ended) : undefined,
  );
  const taskManager = utils.create('Note');
  // The epoch is earlier than any time of the server's, so a merely expected note can't pass for
  // one that the server has stamped.
  const makeNote = (id: string, text: string): Note => ({ id, text, tags: [], updatedAt: new Date(0) });

  const feature = DeclareOfflineFeature('Note')(
    {
      create: CreateOneOperationBuilder.create<Note>()
        .payload<{ text: string }>({ replaceId() {} })
        .expected(({ id, text }) => makeNote(id, text))
        .mutate(({ text }, task) => call('create', task.id, () => server.add(text))),
      createMany: CreateOperationBuilder.create<Note>()
        .payload<{ texts: string[] }>({ count: ({ texts }) => texts.length })
        .expected(({ ids, texts }) => ids.map((id, index) => makeNote(id, texts[index] ?? '')))
        .mutate(async ({ texts }, task, once) => {
          // One call per text, each a step with its own request id. If the third of three fails,
          // the next run takes the first two ids from the kept answers. The texts of one payload
          // must differ, as they tell the steps apart, and the ids keep their order, by which
          // `expected` pairs them.
          const ids: string[] = [];
          for (const text of texts) {
            ids.push(await once(text, () => call('create', `${task.id}-${text}`, () => server.add(text))));
          }
          return ids;
        }),
      copy: CreateOneOperationBuilder.create<Note>()
        .payload<{ sourceId: string; addition?: string }>({
          // The source may have been created on this device. Once it has the server's id, the
          // payload must follow, or the server would look for a note it doesn't know.
          replaceId(payload, oldId, newId) {
            if (payload.sourceId === oldId) payload.sourceId = newId;
          },
          gatherExternalIds: ({ sourceId }) => [sourceId],
        })
        .dependsOn<{ getNote(id: string): Note | undefined }>()
        .augment(({ sourceId, addition = '' }, { getNote }) => ({ text: `${getNote(sourceId)?.text}${addition}` }))
        .expected(({ id, text }) => makeNote(id, text))
        .mutate(({ sourceId, addition = '' }, task) =>
          call('copy', task.id, () => server.add(`${server.notes[sourceId]?.text}${addition}`)),
        ),
      rename: EditOneOperationBuilder.create<Note>()
        .payload<{ id: string; text: string }>()
        .expected((note, { text }) => {
          note.text = text;
        })
        .mutate(({ id, text }, task) =>
          call('rename', task.id, () =>
            server.change(id, (note) => {
              note.text = text;
            }),
          ),
        ),
      /** Not the same when done twice. */
      append: EditOneOperationBuilder.create<Note>()
        .payload<{ id: string; text: string }>()
        .touches(() => ['text'])
        .expected((note, { text }) => {
          note.text += text;
        })
        .mutate(({ id, text }, task) =>
          call('append', task.id, () =>
            server.change(id, (note) => {
              note.text += text;
            }),
          ),
        ),
      tag: EditOneOperationBuilder.create<Note>()
        .payload<{ id: string; labels: string[] }>()
        .creates(({ labels }) => labels.length)
        .expected((note, { labels, allocatedIds }) => {
          // Label and allocated id belong together by position.
          note.tags.push(...labels.map((label, index) => ({ id: allocatedIds[index] ?? '', label })));
        })
        .mutate(({ id, labels }, task) =>
          call('tag', task.id, () => {
            // Ids are returned in the order of the labels, the same in which `expected` used the
            // allocated ones, so each can be matched with its counterpart.
            const tags = labels.map((label) => ({ id: server.createId(), label }));
            return { ...server.change(id, (note) => note.tags.push(...tags)), ids: tags.map((tag) => tag.id) };
          }),
        ),
      untag: EditOneOperationBuilder.create<Note>()
        .payload<{ id: string; tagId: string }>()
        .expected((note, { tagId }) => {
          note.tags = note.tags.filter((tag) => tag.id !== tagId);
        })
        .mutate(({ id, tagId }, task) =>
          call('untag', task.id, () =>
            server.change(id, (note) => {
              // Stricter than `expected`, which passes over a missing tag: a task that still names
              // a device's own tag id fails here.
              if (!note.tags.some((tag) => tag.id === tagId)) throw new HttpError(404, 'No such tag');
              note.tags = note.tags.filter((tag) => tag.id !== tagId);
            }),
          ),
        ),
      attach: EditOneOperationBuilder.create<Note>()
        .payload<{ id: string; label: string }>()
        .creates(() => 1)
        .touches(({ allocatedIds }) => ['tags', ...allocatedIds])
        .sendsFiles()
        .expected((note, { label, allocatedIds: [id = ''] }) => {
          note.tags.push({ id, label });
        })
        .mutate(async ({ id, label }, task, once) => {
          // A step of its own, so a retry after a failed `attach` call needn't upload again. It
          // doesn't go through `call`, hence the gate of its own, and it leaves no entry in
          // `served`.
          await once('upload', () => whileAlive(() => server.upload()));
          return call('attach', task.id, () => {
            const tag = { id: server.createId(), label };
            return { ...server.change(id, (note) => note.tags.push(tag)), ids: [tag.id] };
          });
        }),
      renameMany: EditOperationBuilder.create<Note>()
        .payload<{ texts: Record<string, string>; at?: Date }>({
          gatherIds: ({ texts }) => Object.keys(texts),
          replaceId({ texts }, oldId, newId) {
            const text = texts[oldId];
            // Compared with undefined because an empty text is a value too and has to move to the
            // new id.
            if (text === undefined) return;
            texts[newId] = text;
            delete texts[oldId];
          },
        })
        .expected((notes, { texts }) => {
          // A note that is gone is skipped here, while the server answers 404 for it.
          for (const [id, text] of Object.entries(texts)) if (notes[id]) notes[id].text = text;
        })
        .mutate(({ texts }, task) =>
          call('renameMany', task.id, () => {
            const times = Object.entries(texts).map(([id, text]) =>
              server.change(id, (note) => {
                note.text = text;
              }),
            );
            // The latest time, as each change moves the clock: three notes may get 1, 2 and 3, and
            // 3 is returned. Only the last note reaches it, which is why `acknowledgeOn` asks for
            // some note and not for every one. Without texts it is undefined, and nothing is
            // acknowledged.
            return times.at(-1);
          }),
        )
        .acknowledgeOn((notes, { texts }, result) =>
          Object.keys(texts).some((id) => result && notes[id] && notes[id].updatedAt >= result.updatedAt),
        ),
      remove: DeleteOneOperationBuilder.create()
        .payload()
        .mutate(({ id }, task) => call('remove', task.id, () => server.remove(id))),
    },
    taskManager,
  );

  const bundle = new OfflineReduxBundle(testError, signOut);
  const { Actions, Selectors, StateActions } = bundle.create(
    feature,
    { selectRawAggregate: ({ notes }: { notes: Notes }) => notes },
    (getState, select) => ({ getNote: (id: string) => select(id)(getState()) }),
  );

  const sagaMiddleware = createSagaMiddleware({ channel: createWorkflowChannel() });
  // Kept open for the reducers that the bundle injects later. `errors` passes over those whose
  // message is `UNWANTED`, since tests provoke them on purpose.
  const reducers: Record<string, Reducer> = {
    notes: createReducer<Notes>({}, (builder) =>
      builder.addCase(StateActions.set, (_notes, { payload }) => payload.aggregates),
    ),
    errors: (count: number = 0, action: Action) =>
      testError.match(action) && (action.payload as Error).message !== UNWANTED ? count + 1 : count,
  };
  // The sagas replace the toolkit's default middleware, whose serializability check would complain
  // about the dates in the notes.
  const store = configureStore({
    reducer: enableBatching(combineReducers(reducers)),
    middleware: () => new Tuple(sagaMiddleware),
  });
  bundle.inject(
    store.getState,
    (key, reducer) => {
      // `combineReducers` copies the record it gets, so adding a key has no effect until they are
      // combined again.
      reducers[key] = reducer;
      store.replaceReducer(enableBatching(combineReducers(reducers)));
    },
    (workflow) => sagaMiddleware.run(workflow),
  );
  const getState = store.getState as () => Parameters<typeof Selectors.selectAll>[0] & { errors: number };

  return {
    Actions,
    Selectors,
    StateActions,
    bundle,
    taskManager,
    user,
    utils,
    dispatch: store.dispatch,
    subscribe: store.subscribe,
    getState,
    /** What the screen shows. */
    getNotes: () => Selectors.selectAll(getState()),
    getNote: (id: string) => Selectors.select(id)(getState()),
    getPending: () => bundle.createSelectorForFeature('Note')(getState()).operations,
    receive: (notes: Notes) => void store.dispatch(StateActions.receive(notes)),
    kill() {
      // The store still takes actions after this, but nothing they set off reaches the server or
      // the storage.
      process.isAlive = false;
      process.end();
    },
  };
}

export type TestClient = ReturnType<typeof startClient>;
