/*
 * Runs a task queue against a test storage and checks which tasks reach their handlers, in which
 * order, and what stays queued. A test usually enqueues tasks, waits with `settle` until the run
 * has come to rest, then compares `sent` with the queue. The shared `answer` decides how the
 * `send` handler ends, and `userId` who is signed in; tests reassign both, even in the middle of a
 * run. Storage, manager and these variables are made anew before each test, so no halted queue
 * leaks into the next one.
 */
import { IdentityError } from 'platform/identity/identityError';
import { HttpError, NetworkError } from '../backend/errors';
import { handleTaskError } from './errorStrategy';
import { type FailureStrategy, TaskExecutionError, type TaskManager } from './taskManager';
import { TaskManagerUtils } from './taskManagerUtils';
import { settle, TestStorage } from './testStorage';
import { TestBrowser } from './testTabs';
import type { OfflineTask } from './types';

/**
 * Has to be the key under which the manager created as `Note` keeps its queue: one test plants
 * unreadable data there and looks for the copy under other keys.
 */
const KEY = 'offline-namespace-Note';
/**
 * `getId` reads the variable at each call, so assigning `userId` is enough to have somebody else
 * sign in with the same manager.
 */
const user = { restored: Promise.resolve(), getId: () => userId };
const noNetwork = () => new NetworkError('No network', { path: '', elapsedDurationMs: 0, cause: undefined });

let userId: string;
let storage: TestStorage;
let manager: TaskManager;
/** Ids of the tasks that were sent, and what happens to each. */
let sent: string[];
/**
 * Looked up anew for each task, so an answer may replace itself while it runs. A throw makes the
 * task fail.
 */
let answer: (task: OfflineTask) => unknown;

beforeEach(() => {
  userId = 'anna';
  storage = new TestStorage();
  manager = new TaskManagerUtils(storage, handleTaskError, user).create('Note');
  sent = [];
  answer = () => {};
  // The id is noted before the answer is known: `sent` lists attempts, not successes, and a task
  // tried twice is in it twice.
  manager.register('send', async (_payload, task) => {
    sent.push(task.id);
    await null;
    return answer(task);
  });
});

/**
 * Tasks that share a dependency are about the same thing. Without `fields`, a task counts as
 * touching all of it.
 */
const makeTask = (id: string, dependencies: string[] = []): OfflineTask => ({
  id,
  name: 'send',
  payload: {},
  dependencies,
});

/**
 * Calls `manager.enqueue` for all tasks before any of them is awaited. When it resolves, the tasks
 * are taken but not necessarily sent, hence the `settle` after it.
 */
const enqueue = (...tasks: OfflineTask[]) => Promise.all(tasks.map((task) => manager.enqueue(task)));
const queuedIds = async () => (await manager.getQueue()).map(({ id }) => id);

const all = ['a', 'b', 'c'];

test.each<[string, () => unknown, { sent: string[]; left: string[]; reason: string }]>([
  ['no network keeps everything', noNetwork, { sent: ['a'], left: all, reason: 'halt' }],
  [
    'neither does a token that cannot be renewed drop anything',
    () => new IdentityError('too-many-requests', 'No token'),
    { sent: ['a'], left: all, reason: 'halt' },
  ],
  ['neither does an outage of the back end', () => new HttpError(503, ''), { sent: ['a'], left: all, reason: 'halt' }],
  ['nor a full disk there', () => new HttpError(507, ''), { sent: ['a'], left: all, reason: 'halt' }],
  ['nor a request that arrived in part', () => new HttpError(408, ''), { sent: ['a'], left: all, reason: 'halt' }],
  ['nor a day of work sent at once', () => new HttpError(429, ''), { sent: ['a'], left: all, reason: 'halt' }],
  ['a refusal drops the task', () => new HttpError(400, 'No'), { sent: all, left: [], reason: 'finished' }],
  [
    'an operation may drop all that is about the same',
    () => new TaskExecutionError('delete-related'),
    { sent: ['a', 'c'], left: [], reason: 'finished' },
  ],
  [
    'a strategy that nobody knows keeps everything and ends the run',
    () => new TaskExecutionError('explode' as FailureStrategy),
    { sent: ['a'], left: all, reason: 'halt' },
  ],
])('%s', async (_name, createError, expected) => {
  answer = ({ id }) => {
    if (id === 'a') throw createError();
  };
  // Only `a` fails. `b` shares `n1` with it and `c` shares nothing, which tells the outcomes
  // apart: after a plain refusal `b` is still sent, with `delete-related` it goes unsent, and a
  // halt leaves all three.
  await enqueue(makeTask('a', ['n1']), makeTask('b', ['n1', 'n2']), makeTask('c', ['n3']));
  await settle();
  expect({ sent, left: await queuedIds(), reason: await manager.getLastStopReason() }).toEqual(expected);
});

describe('a film that takes long', () => {
  // All films are about `n1`, so only their `fields` can keep them apart from other tasks on it.
  const makeFilm = (id: string, fields: string[]) => ({ ...makeTask(id, ['n1']), name: 'film', fields });
  /** Ends the upload that is under way, with an error or without. */
  let end: (error?: Error) => void;

  beforeEach(() => {
    manager.register(
      'film',
      (_payload, { id }) => {
        sent.push(id);
        // Stays pending until the test calls `end`, which belongs to the upload begun last.
        // `answer` has no say here.
        return new Promise<void>((resolve, reject) => {
          end = (error) => (error ? reject(error) : resolve());
        });
      },
      { sendsFiles: true },
    );
  });

  // `text` passes the film since their fields differ. `caption` shares `photos` with it and waits;
  // `place` then waits for `caption`, though the film has nothing to do with `n2`. In the same way
  // `copied` waits for `copy`.
  test('keeps waiting only what is about the same, in its order, and one more film', async () => {
    await enqueue(
      makeFilm('film', ['photos']),
      { ...makeTask('text', ['n1']), fields: ['text'] },
      { ...makeTask('caption', ['n1', 'n2']), fields: ['photos', 'place'] },
      { ...makeTask('place', ['n2']), fields: ['place'] },
      makeFilm('other film', ['films']),
      makeTask('copy', ['n1', 'n3']),
      makeTask('copied', ['n3']),
      makeTask('other', ['n4']),
    );
    await settle();
    expect(sent).toEqual(['film', 'text', 'other']);
    expect(await queuedIds()).not.toContain('text');

    await enqueue(makeTask('late', ['n4']));
    await settle();
    expect(sent.slice(3)).toEqual(['late']);
    // Frees `caption` and `place`, and lets the second film start. That one is about `n1` too, so
    // `copy`, which names no fields, has to wait for the second `end`.
    end();
    await settle();
    expect(sent.slice(4)).toEqual(['caption', 'place', 'other film']);
    end();
    await settle();
    expect(sent.slice(7)).toEqual(['copy', 'copied']);
    expect(await queuedIds()).toEqual([]);
  });

  test('and does not get through lets the next one try, and is asked for again', async () => {
    const delayed = jest.fn();
    manager.onTaskDelayed.register(delayed);
    await enqueue(makeFilm('film', ['photos']), makeFilm('other film', ['films']));
    await settle();
    end(noNetwork());
    await settle();
    expect([sent, delayed.mock.calls.length]).toEqual([['film'], 1]);
    // Not awaited yet, as the run can't end before both uploads do. The film that failed now comes
    // after the other one, so the first `end` belongs to `other film` and the second to `film`.
    const run = manager.execute();
    await settle();
    end();
    await settle();
    end();
    expect([await run, sent, await queuedIds()]).toEqual(['success', ['film', 'other film', 'film'], []]);
  });

  test('and outlasts the background job keeps nothing waiting that is done after that', async () => {
    await enqueue(makeFilm('film', ['photos']));
    await settle();
    // Resolves although the upload is still pending, and `end` is never called: `late` has to get
    // through without it.
    await manager.stop();
    await enqueue(makeTask('late', ['n2']));
    await settle();
    expect(sent).toEqual(['film', 'late']);
  });

  test('and outlasts the background job has the rest asked for again', async () => {
    const delayed = jest.fn();
    manager.onTaskDelayed.register(delayed);
    // The handler waits for the promise given back here, so `stop` must not wait for the running
    // task, or both would hang.
    answer = () => manager.stop();
    await enqueue(makeFilm('film', ['photos']), makeTask('first', ['n2']), makeTask('second', ['n3']));
    await settle();
    expect([sent, delayed.mock.calls.length]).toEqual([['film', 'first'], 1]);
  });

  test('keeps no edit waiting that another tab makes', async () => {
    const browser = new TestBrowser();
    // Never resolves. It keeps both the tabs and the upload open for the whole test, so the first
    // tab keeps its turn and has to send what the other one enqueues.
    const isOpen = new Promise<void>(() => {});
    const [tab, otherTab] = ['tab', 'other tab'].map((name) => {
      const taskManager = new TaskManagerUtils(browser, handleTaskError, user, browser.openTab(isOpen)).create('Note');
      taskManager.register('send', async (_payload, { id }) => sent.push(`${id} by ${name}`));
      taskManager.register('film', () => isOpen, { sendsFiles: true });
      return taskManager;
    });
    await tab?.enqueue(makeFilm('film', ['photos']));
    await settle();
    await otherTab?.enqueue(makeTask('text', ['n2']));
    await settle();
    expect(sent).toEqual(['text by tab']);
  });

  test('keeps no edit waiting that met a lost network meanwhile', async () => {
    answer = () => {
      answer = () => {};
      throw noNetwork();
    };
    await enqueue(makeFilm('film', ['photos']), makeTask('other', ['n2']));
    await settle();
    expect(sent).toEqual(['film', 'other']);
    // The film is still under way and must not be sent a second time; only `other` is tried again.
    void manager.execute();
    await settle();
    expect([sent, await queuedIds()]).toEqual([['film', 'other', 'other'], ['film']]);
    end();
    await settle();
    expect(await queuedIds()).toEqual([]);
  });
});

describe('a queue that halted', () => {
  beforeEach(async () => {
    answer = () => {
      throw noNetwork();
    };
    await enqueue(makeTask('a'));
    await settle();
  });

  // Appending `b` alone sends nothing after a halt. `execute` then begins with `a` again, which
  // gives `a`, `a`, `b`.
  test('waits for a run that is not an append, and goes on where it was', async () => {
    answer = () => {};
    await enqueue(makeTask('b'));
    await settle();
    expect(sent).toEqual(['a']);
    expect(await manager.execute()).toBe('success');
    expect(sent).toEqual(['a', 'a', 'b']);
  });

  test('does not hold up what the next user of the phone does, and waits for its own', async () => {
    answer = () => {};
    userId = 'bob';
    // The task of `anna` is still stored, but for `bob` the queue counts as empty, and her halt
    // does not bind his tasks.
    expect(await manager.execute()).toBe('empty');
    await enqueue(makeTask('b'));
    await settle();
    expect(sent).toEqual(['a', 'b']);
    userId = 'anna';
    await manager.execute();
    expect(sent).toEqual(['a', 'b', 'a']);
  });

  test('tries again when the network came back while a request was still failing', async () => {
    answer = () => {
      answer = () => {};
      // Asks for a run while one is under way. That wish must outlive the failure that follows, so
      // the outer run tries again and ends with `success`.
      manager.execute();
      throw noNetwork();
    };
    expect(await manager.execute()).toBe('success');
    expect(await queuedIds()).toEqual([]);
  });
});

test('a task appended at any moment of a run is run', async () => {
  // Each round lets one more microtask pass between the two tasks, so `late` arrives at a slightly
  // later point of the run, also about when it is ending. The count is part of the expectation so
  // that a failure names the point.
  for (let turns = 0; turns < 60; turns += 1) {
    await enqueue(makeTask('early'));
    for (let turn = 0; turn < turns; turn += 1) await null;
    await enqueue(makeTask('late'));
    await settle();
    expect([turns, await queuedIds()]).toEqual([turns, []]);
  }
});

test('a run that breaks leaves the queue able to run', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('Storage is busy'));
  await expect(manager.execute()).rejects.toThrow('Storage is busy');
  // Must begin a new run instead of handing out the rejected one again.
  expect(await manager.execute()).toBe('empty');
});

test('listeners that fail or never end lose no task and make no done task look undone', async () => {
  const skipped = jest.fn();
  manager.onTaskSkipped.register(skipped);
  manager.onTaskAdded.register(() => new Promise(() => {}));
  for (const listeners of [manager.onTaskAdded, manager.onTaskSucceeded]) {
    listeners.register(() => {
      throw new Error('Listener');
    });
  }
  await enqueue(makeTask('a'), makeTask('b'));
  await settle();
  expect(sent).toEqual(['a', 'b']);
  expect(await queuedIds()).toEqual([]);
  // An error of a success listener must not be taken for a failure of the task itself.
  expect(skipped).not.toHaveBeenCalled();
});

test('a queue that cannot be read is put aside', async () => {
  const unreadable = { tasks: [makeTask('old')], taskExecutionStopReason: 'of a later version' };
  await storage.setItem(KEY, unreadable);
  await enqueue(makeTask('a'));
  const kept = [...storage.texts].filter(([key]) => key !== KEY).map(([, text]) => JSON.parse(text));
  expect(kept).toEqual([unreadable]);
});

test('stops before the next task, unless it is asked to run again before that', async () => {
  answer = ({ id }) => {
    if (id === 'a') manager.stop();
  };
  await enqueue(makeTask('a'), makeTask('b'));
  await settle();
  // Unlike `halt`, a stop by `timeout` does not keep the next append from starting a run, so
  // adding `c` below sends `b` as well.
  expect([sent, await manager.getLastStopReason()]).toEqual([['a'], 'timeout']);

  answer = () => {
    manager.stop();
    manager.execute();
  };
  await enqueue(makeTask('c'));
  await settle();
  expect(sent).toEqual(['a', 'b', 'c']);
});

test('a reset during a run clears what was there, and nothing that comes after it', async () => {
  answer = ({ id }) => {
    // Without this, `after` would enqueue itself again each time it is sent.
    if (id !== 'a') return;
    // None of the three calls is awaited: their order alone decides that `before` is cleared
    // together with `b`, while `after` stays.
    manager.enqueue(makeTask('before'));
    manager.reset();
    manager.enqueue(makeTask('after'));
  };
  await enqueue(makeTask('a'), makeTask('b'));
  await settle();
  expect([sent, await queuedIds()]).toEqual([['a', 'after'], []]);
});

test('a storage that fails during a run holds up no task', async () => {
  const ids = Array.from({ length: 100 }, (_, index) => `task-${index}`);
  jest.spyOn(console, 'error').mockImplementation();
  // Bound, because the property is overwritten below and the original is put back when the last
  // task, `task-99`, is sent, so that the end of the run can be stored.
  const setItem = storage.setItem.bind(storage);
  answer = ({ id }) => {
    // Only what is written down during the run.
    storage.setItem = id === ids.at(-1) ? setItem : () => Promise.reject(new Error('Storage is busy'));
  };
  await enqueue(...ids.map((id) => makeTask(id)));
  await settle();
  expect([sent, await queuedIds()]).toEqual([ids, []]);
});

test('what a full phone cannot keep leaves all the same, and is kept once there is room', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const setItem = jest.spyOn(storage, 'setItem').mockRejectedValue(new Error('database or disk is full'));
  await enqueue(makeTask('a'));
  await settle();
  expect([sent, await queuedIds()]).toEqual([['a'], []]);
  expect(manager.taskStore.hasUnwrittenTasks()).toBe(false);

  answer = () => {
    throw noNetwork();
  };
  await enqueue(makeTask('b'));
  await settle();
  expect(manager.taskStore.hasUnwrittenTasks()).toBe(true);
  setItem.mockRestore();
  await enqueue(makeTask('c'));
  expect(manager.taskStore.hasUnwrittenTasks()).toBe(false);
  // A second manager on the same storage shows that both tasks were really written, not just held
  // in memory by the first one.
  expect(await new TaskManagerUtils(storage, handleTaskError, user).create('Note').getQueue()).toMatchObject([
    { id: 'b' },
    { id: 'c' },
  ]);
});

test('a queue that could not be rewritten, or not be read once, takes the next edit', async () => {
  await enqueue(makeTask('a'));
  await settle();
  // Goes past `enqueue` to give the task another owner. It must not turn up in `sent`, and neither
  // must `b`, whose enqueuing was rejected.
  await manager.taskStore.append({ ...makeTask('of another user'), userId: 'bob' });
  const fail = () => {
    throw new Error('Of a later version');
  };
  await expect(manager.edit(fail)).rejects.toThrow('Of a later version');
  jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('Storage is busy'));
  await expect(enqueue(makeTask('b'))).rejects.toThrow('Storage is busy');
  await enqueue(makeTask('c'));
  await settle();
  expect(sent).toEqual(['a', 'c']);
});

test('what is begun as somebody else signs in is ended by its author', async () => {
  const steps: string[] = [];
  manager.register('attach', async (_payload, _task, once) => {
    for (const step of ['upload', 'attach']) {
      await once(step, async () => {
        steps.push(`${step} ${userId}`);
        // Switches the user between the two steps. `attach` must then not run as `bob`; in the
        // later run of `anna` the handler starts from the top, but `once` does not repeat the
        // upload.
        if (step === 'upload') userId = 'bob';
        return step;
      });
    }
  });
  await enqueue({ ...makeTask('a'), name: 'attach' });
  await settle();
  userId = 'anna';
  await manager.execute();
  expect(steps).toEqual(['upload anna', 'attach anna']);
});

test('a burst of a thousand edits is stored in a few writes', async () => {
  // Halts the queue at the first task, so that all thousand are still there to be compared, in
  // their order.
  answer = () => {
    throw noNetwork();
  };
  const ids = Array.from({ length: 1000 }, (_, index) => `task-${index}`);
  await enqueue(...ids.map((id) => makeTask(id)));
  expect(await queuedIds()).toEqual(ids);
  expect(storage.writes).toBeLessThan(5);
});
