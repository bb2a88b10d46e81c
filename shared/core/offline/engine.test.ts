/*
 * Drives a whole notes client through offline edits, lost answers, restarts, second tabs and
 * sign-outs, and compares what it shows with what the server holds. Each test gets a new server,
 * storage and client. Dispatched edits go through the stored queue to the server, while snapshots
 * reach the client where a test hands them over, so a test decides how old the client's knowledge
 * is. A restart keeps the server and the storage, so whatever is on the screen afterwards was made
 * again from stored work or received anew. Settling between the steps lets queue and workflow
 * catch up, and its place decides which of two events comes first.
 */
import { HttpError } from '../backend/errors';
import { type Note, signOut, startClient, type TestClient, TestServer } from './testClient';
import { settle, TestStorage } from './testStorage';
import { TestBrowser } from './testTabs';

let server: TestServer;
let storage: TestStorage;
let client: TestClient;

beforeEach(async () => {
  server = new TestServer();
  storage = new TestStorage();
  client = startClient(server, storage);
  await settle();
});

const textsOf = (notes: Readonly<Record<string, { text: string }>>) => Object.values(notes).map(({ text }) => text);

/**
 * The server has to be reachable before the queue runs. The settling afterwards gives the workflow
 * time to handle the news that the run has put into its channel.
 */
async function sync() {
  server.isReachable = true;
  await client.taskManager.execute();
  await settle();
}

/**
 * Replaces the shared client. Actions and dispatch that a test took out of the old one still
 * belong to the old one, so they have to be taken again or read from the new client.
 */
function restart() {
  client.kill();
  client = startClient(server, storage);
}

/**
 * Returns the id that was allocated on this device as the action was made. It is known before the
 * server has answered, and later edits in the same test can aim at it.
 */
function create(text: string): string {
  const action = client.Actions.create({ text });
  client.dispatch(action);
  return action.payload.ids[0] ?? '';
}

/**
 * Receives a current snapshot first, so that operations it shows done can leave the list. Equal
 * notes alone would not do: an operation left behind could change a later snapshot a second time.
 */
function expectToAgree() {
  client.receive(server.snapshot);
  expect(client.getNotes()).toEqual(server.notes);
  expect(client.getPending()).toEqual([]);
}

describe('an edit', () => {
  test('shows at once, and without a break until the server shows it', async () => {
    const id = server.add('a');
    client.receive(server.snapshot);
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    expect(textsOf(client.getNotes())).toEqual(['ab']);

    // Collects each text that is seen at a change of the store. A moment with the edit missing
    // would add 'a', and one with the edit laid over its own result would add 'abb'.
    const seen = new Set<string>();
    client.subscribe(() => seen.add(textsOf(client.getNotes()).join()));
    client.receive(server.snapshot);
    await settle();
    expect(server.notes[id]?.text).toBe('ab');
    // This snapshot has 'ab' already. The new aggregates and the removal of the pending append
    // must therefore reach the store in one action, or a subscriber would see the edit twice or
    // not at all.
    client.receive(server.snapshot);

    expect([...seen]).toEqual(['ab']);
    expectToAgree();
  });

  test('survives a restart in the basement and lies over the first snapshot', async () => {
    const id = server.add('a');
    client.receive(server.snapshot);
    server.isReachable = false;
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    const createdId = create('new');
    await settle();

    restart();
    // Dispatched while the new start is still reading its stored work. Restored operations are put
    // before those the store already has, which gives 'abc' and not 'acb'.
    client.dispatch(client.Actions.append({ id, text: 'c' }));
    client.receive(server.snapshot);
    await settle();
    expect(textsOf(client.getNotes())).toEqual(['abc', 'new']);
    expect(client.getNote(createdId)?.text).toBe('new');

    await sync();
    expectToAgree();
    expect(textsOf(server.notes)).toEqual(['abc', 'new']);
  });

  test('that was sent while nobody looked is there on the next screen, without network too', async () => {
    const id = server.add('a');
    const deletedId = server.add('deleted');
    const old = server.snapshot;
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    client.dispatch(client.Actions.remove({ id: deletedId }));
    create('new');
    await settle();

    restart();
    // Neither snapshot shows the edits: this one is empty, the next was taken before them. The
    // text 'b', the new note and the deletion have to come from the stored answered tasks.
    client.receive({});
    client.receive(old);
    await settle();
    expect(textsOf(client.getNotes())).toEqual(['ab', 'new']);
    expectToAgree();
    // Forgetting the answered tasks is not awaited by the workflow. It needs this time before the
    // restart, which then must find nothing to restore.
    await settle();
    restart();
    await settle();
    expect(client.getPending()).toEqual([]);
  });

  test('shows once, however often the app ends as the answer comes', async () => {
    const id = server.add('a');
    const old = server.snapshot;
    const setItem = storage.setItem.bind(storage);
    // Ends the app right after the answer was written down, when the task may be in the queue as
    // well. Restoring looks at task ids and takes each once; otherwise the append would be laid
    // twice, as 'abb'. The wrapper reads the shared variable, so it ends the restarted client too.
    storage.setItem = async (key, value) => {
      await setItem(key, value);
      if (key.endsWith('-answered')) client.kill();
    };
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    await settle();
    restart();
    void client.taskManager.execute();
    await settle();
    restart();
    client.receive(old);
    await settle();
    expect(textsOf(client.getNotes())).toEqual(['ab']);
  });

  test('comes back as it was dispatched, dates included', async () => {
    server.isReachable = false;
    // Plain JSON would bring the date back as a string, and the comparison below would notice.
    const at = new Date();
    client.dispatch(client.Actions.renameMany({ texts: {}, at }));
    await settle();
    restart();
    await settle();
    expect(client.getPending()[0]?.task.payload).toEqual({ texts: {}, at });
  });

  test('is taken back with one error when the server refuses it', async () => {
    const id = server.add('a');
    client.receive(server.snapshot);
    // The client isn't told. It goes on showing the note and sends an append that the server can't
    // carry out. Dropping the operation uncovers 'a' as it was last received.
    server.remove(id);
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    await settle();
    expect(textsOf(client.getNotes())).toEqual(['a']);
    expect(client.getState().errors).toBe(1);
  });

  test('leaves the screen when its queue is emptied', async () => {
    server.isReachable = false;
    create('new');
    await settle();
    // The creation has no answer, so it leaves the list with the queue. Operations that were
    // answered would stay, since the server has done them.
    await client.taskManager.reset();
    expect(client.getNotes()).toEqual({});
  });

  test('dispatched twice is done twice', async () => {
    const id = server.add('a');
    const append = client.Actions.append({ id, text: 'b' });
    const creation = client.Actions.create({ text: 'new' });
    client.receive(server.snapshot);
    // The same action objects are dispatched again. Each dispatch makes a task with an id of its
    // own, and the second creation also gets a new note id, because the first is already in use.
    for (const action of [append, append, creation, creation]) client.dispatch(action);
    expect(textsOf(client.getNotes())).toEqual(['abb', 'new', 'new']);
    await settle();
    expect(textsOf(server.notes)).toEqual(['abb', 'new', 'new']);
    expectToAgree();
  });
});

describe('an id given offline', () => {
  test('becomes the server id everywhere: in tasks, operations and open screens', async () => {
    server.isReachable = false;
    const id = create('a');
    const { Actions, dispatch } = client;
    dispatch(Actions.append({ id, text: 'b' }));
    dispatch(Actions.copy({ sourceId: id }));
    // Here the id is a key of the record and not a value, so the rewriting has to reach keys as
    // well.
    dispatch(Actions.renameMany({ texts: { [id]: 'c' } }));
    const tag = Actions.tag({ id, labels: ['x', 'y'] });
    dispatch(tag);
    // Takes away the tag for 'x', the first label, by an id that was itself allocated offline. 'y'
    // is the one that has to remain.
    dispatch(Actions.untag({ id, tagId: tag.payload.allocatedIds[0] ?? '' }));
    const dropped = create('dropped');
    dispatch(Actions.remove({ id: dropped }));
    // The copy was made after 'b' and before the renaming: the original goes from 'a' to 'ab' to
    // 'c', and the copy keeps 'ab'. The dropped note is created and removed before it is seen.
    expect(textsOf(client.getNotes())).toEqual(['c', 'ab']);

    // Halfway, the rest is left for the next time.
    server.isReachable = true;
    // Cuts the network at the first success, so the creation is answered and the tasks after it
    // stay queued.
    const stop = client.taskManager.onTaskSucceeded.register(() => {
      server.isReachable = false;
    });
    await client.taskManager.execute();
    stop();
    const [task] = await client.taskManager.getQueue();
    expect(task).toMatchObject({ payload: { id: 'server-1' }, dependencies: ['server-1'] });
    // The answered creation is still first in the list, because no snapshot has shown the note
    // yet. The append is therefore at index 1 here, but first in the queue.
    expect(client.getPending()[1]?.task).toMatchObject({ payload: { id: 'server-1' }, dependencies: ['server-1'] });
    expect(client.bundle.selectCorrespondingId(id)(client.getState())).toBe('server-1');
    expect(client.getNote(id)?.text).toBe('c');

    // Still uses the old id, after the stored tasks were rewritten. The engine has to exchange it
    // at dispatch, since the restart below loses its memory of replaced ids.
    dispatch(Actions.append({ id, text: 'd' }));
    await settle();
    restart();
    await sync();
    expect(textsOf(server.notes)).toEqual(['cd', 'ab']);
    expect(server.notes['server-1']?.tags).toMatchObject([{ label: 'y' }]);
    expect(client.getState().errors).toBe(0);
    expectToAgree();
  });

  const createMany = (texts: string[]) => {
    const action = client.Actions.createMany({ texts });
    client.dispatch(action);
    return action.payload.ids;
  };

  // The table holds functions because it is built before any client exists. Made together, both
  // notes belong to one operation, and deleting the first must leave the other half standing.
  test.each([
    ['one by one', 'never had it', () => [create('a'), create('b')]],
    ['one by one', 'still has it', () => [create('a'), create('b')]],
    ['together', 'never had it', () => createMany(['a', 'b'])],
  ])(
    'of an aggregate deleted again leaves nothing behind (made %s; the next snapshot %s)',
    async (_, next, createBoth) => {
      let snapshot = server.snapshot;
      const remove = server.remove.bind(server);
      // Takes the snapshot in the last moment before the deletion, when the server still has both
      // notes. The finished deletion has to go on hiding the first one until a newer snapshot
      // comes.
      server.remove = (id) => {
        if (next === 'still has it') snapshot = server.snapshot;
        remove(id);
      };
      const [id = ''] = createBoth();
      client.dispatch(client.Actions.remove({ id }));
      await settle();
      client.receive(snapshot);
      expect(textsOf(client.getNotes())).toEqual(['b']);
      expectToAgree();
    },
  );
});

describe('a lost answer', () => {
  test.each([
    ['is repeated with the refusal: edits of the new note reach it', true, ['other', 'ab'], 0],
    ['stays lost: they reach no other note instead', false, ['other', 'a'], 1],
  ])('%s', async (_name, repeatsAnswers, expected, errors) => {
    server.repeatsAnswers = repeatsAnswers;
    server.answersToLose = 1;
    // A note that an edit could hit by mistake. Without it, the second case could not show that
    // the append reaches no wrong note.
    server.add('other');
    const id = create('a');
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    await settle();
    restart();
    await sync();
    expect(textsOf(server.notes)).toEqual(expected);
    expect(client.getState().errors).toBe(errors);
    expectToAgree();
  });

  test('in the middle of a task does not undo the steps before it', async () => {
    server.repeatsAnswers = false;
    server.isReachable = false;
    const action = client.Actions.createMany({ texts: ['a', 'b'] });
    const [first = '', second = ''] = action.payload.ids;
    client.dispatch(action);
    // The edits come in the reverse order of the notes. If the server's ids were paired wrongly
    // with those of the device, the result would be 'a2' and 'b1'.
    client.dispatch(client.Actions.append({ id: second, text: '2' }));
    client.dispatch(client.Actions.append({ id: first, text: '1' }));
    await settle();

    server.isReachable = true;
    const { served } = server;
    const add = server.add.bind(server);
    // Cuts the network during an add as long as nothing has been served. The task is thus
    // interrupted between its two notes, and the next run has to go on from there with the id of
    // the first.
    server.add = (text) => {
      server.isReachable = served.length > 0;
      return add(text);
    };
    await sync();
    restart();
    await sync();
    expect(textsOf(server.notes)).toEqual(['a1', 'b2']);
  });
});

test('a refused creation takes along what can only work with it, with one error for all', async () => {
  const otherId = server.add('other');
  client.receive(server.snapshot);
  server.isReachable = false;
  const id = create('a');
  const { Actions, dispatch } = client;
  dispatch(Actions.append({ id, text: 'b' }));
  const copy = Actions.copy({ sourceId: id });
  dispatch(copy);
  dispatch(Actions.append({ id: copy.payload.ids[0] ?? '', text: 'c' }));
  // Depends on nothing that was refused, so it has to survive while the append, the copy and the
  // append to the copy go.
  dispatch(Actions.append({ id: otherId, text: 'd' }));
  await settle();

  const add = server.add.bind(server);
  // Refuses one call and then puts the real method back. If a dependent task were still sent, it
  // would not be stopped here and could show in the notes or the error count.
  server.add = () => {
    server.add = add;
    throw new HttpError(400, 'No');
  };
  await sync();
  expect(client.getState().errors).toBe(1);
  expect(textsOf(server.notes)).toEqual(['otherd']);
  expectToAgree();
});

test('the answers to a long queue change the store a few times, and none is forgotten', async () => {
  const count = 200;
  const id = server.add('');
  client.receive(server.snapshot);
  server.isReachable = false;
  for (let number = 0; number < count; number += 1) client.dispatch(client.Actions.append({ id, text: '.' }));
  await settle();

  const change = server.change.bind(server);
  server.change = (...args) => {
    // With 199 calls served, this is the last change. The snapshot arrives before its answer, so
    // the operations that are still pending then have to leave when their answers are noted.
    const answer = change(...args);
    // No other comes after the last answer.
    if (server.served.length === count - 1) client.receive(server.snapshot);
    return answer;
  };
  // Counting starts after the 200 dispatches, so it covers what the answers and the snapshot
  // cause. Fewer than 50 changes are allowed.
  let changes = 0;
  client.subscribe(() => {
    changes += 1;
  });
  await sync();
  // Longer than the 100 ms for which answers are gathered, so that the last group has been noted.
  await new Promise((resolve) => setTimeout(resolve, 150));
  // Compared without receiving another snapshot, which could hide that an answer was forgotten.
  expect(client.getNotes()).toEqual(server.notes);
  expect(client.getPending()).toEqual([]);
  expect(changes).toBeLessThan(count / 4);
});

test('what waits in two tabs of a browser is done by one of them, and shows once in both', async () => {
  storage = new TestBrowser();
  restart();
  server.isReachable = false;
  const id = create('a');
  await settle();
  const other = startClient(server, storage);
  await settle();
  other.dispatch(other.Actions.append({ id, text: 'b' }));
  await settle();
  server.isReachable = true;
  const call = jest.spyOn(server, 'call');
  await Promise.all([client, other].map(({ taskManager }) => taskManager.execute()));
  // One call for the creation and one for the append, although both tabs were told to run the same
  // queue.
  expect(call).toHaveBeenCalledTimes(2);

  other.dispatch(other.Actions.append({ id, text: 'c' }));
  await settle();
  expect(textsOf(server.notes)).toEqual(['abc']);
  for (const tab of [client, other]) {
    tab.receive(server.snapshot);
    expect([tab.getNotes(), tab.getState().errors]).toEqual([server.notes, 0]);
  }
});

test('an edit of what another tab has just created outlives the crash of that one', async () => {
  storage = new TestBrowser();
  restart();
  server.isReachable = false;
  create('written down at once');
  const id = create('a');
  create('on its way');
  await settle();
  const other = startClient(server, storage);
  await settle();
  server.isReachable = true;
  const call = server.call.bind(server);
  // Serves two calls and leaves the following ones without an answer. The first tab is thus held
  // in the middle of its queue, which is also why its run is not awaited.
  server.call = (...args) => (server.served.length < 2 ? call(...args) : new Promise(() => {}));
  client.taskManager.execute();
  await settle();
  server.call = call;
  // The other tab edits by the id of the device, while the first tab has already had the server's
  // answer for that note.
  other.dispatch(other.Actions.append({ id, text: 'b' }));
  await settle();
  client.kill();
  await settle();
  expect(textsOf(server.notes)).toEqual(['written down at once', 'ab', 'on its way']);
});

describe('a snapshot', () => {
  test('that comes before the answer counts', async () => {
    const id = server.add('a');
    client.receive(server.snapshot);
    const change = server.change.bind(server);
    server.change = (...args) => {
      const answer = change(...args);
      // The last snapshot of this test comes while the request is still running. When the answer
      // follows, the workflow has to look at the aggregates it already holds.
      client.receive(server.snapshot);
      return answer;
    };
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    await settle();
    expect(client.getNotes()).toEqual(server.notes);
    expect(client.getPending()).toEqual([]);
  });

  test('with a part of what was created together shows that part as it is', async () => {
    client.dispatch(client.Actions.createMany({ texts: ['a', 'b'] }));
    await settle();
    const [first = ''] = Object.keys(server.notes);
    server.change(first, (note) => {
      note.text = 'changed';
    });
    // Holds one of the two created notes. That one is shown as the server has it, while 'b' still
    // comes from the pending operation, which can't leave yet.
    client.receive({ [first]: server.snapshot[first] as Note });
    expect(textsOf(client.getNotes())).toEqual(['changed', 'b']);
  });

  test('without what somebody else has deleted before it was ever received leaves nothing of it', async () => {
    const id = create('a');
    await settle();
    server.remove(client.bundle.selectCorrespondingId(id)(client.getState()));
    client.receive(server.snapshot);
    // The absence alone proves nothing, as a snapshot may cover a part of the notes. The created
    // note stays until it is confirmed missing.
    expect(textsOf(client.getNotes())).toEqual(['a']);
    client.dispatch(client.StateActions.confirmMissing({ ids: ['server-1'] }));
    expectToAgree();
  });

  test('that is older than the last one brings no old text back', async () => {
    const id = server.add('a');
    const old = server.snapshot;
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    await settle();
    client.receive(server.snapshot);
    // The append has left the list with the snapshot before, so nothing would cover the old 'a'.
    // The newer aggregate that is held has to win.
    client.receive(old);
    expect(textsOf(client.getNotes())).toEqual(['ab']);
  });

  test('filled up with what the screen shows does not make pending changes twice', () => {
    const id = server.add('a');
    client.receive(server.snapshot);
    server.isReachable = false;
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    create('new');
    // These are the shown objects themselves, with 'b' already in them. They are recognised by
    // identity and replaced by what was received; taken as server data, they would give 'abb'.
    client.receive({ ...client.getNotes() });
    expect(textsOf(client.getNotes())).toEqual(['ab', 'new']);
  });

  test('leaves untouched notes the same objects', () => {
    const id = server.add('a');
    const otherId = server.add('b');
    client.receive(server.snapshot);
    const other = client.getNote(otherId);
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    // Identity counts here, not equal content: selectors and screens that compare by reference
    // then see no change.
    expect(client.getNote(otherId)).toBe(other);
  });
});

describe('a sign-out', () => {
  test('hides the edits from the next user, keeps them, and gives them back to their author', async () => {
    const id = server.add('a');
    server.isReachable = false;
    client.dispatch(client.Actions.append({ id, text: '-anna' }));
    await settle();

    // Without an id it signs out, which also makes the engine forget whose work it has restored.
    // The next snapshot then restores that of the current user.
    const signIn = (userId?: string) => {
      client.user.id = userId;
      if (!userId) client.dispatch(signOut());
    };
    signIn();
    server.isReachable = true;
    expect(await client.taskManager.execute()).toBe('partial-success');
    signIn('ben');
    client.receive(server.snapshot);
    await settle();
    expect(textsOf(client.getNotes())).toEqual(['a']);
    client.dispatch(client.Actions.append({ id, text: '-ben' }));
    await sync();
    expect(server.served).toEqual(['append ben']);

    signIn();
    signIn('anna');
    client.receive(server.snapshot);
    await settle();
    // The server's text is 'a-ben' by now, and Anna's restored edit is laid over it although she
    // made it first.
    expect(textsOf(client.getNotes())).toEqual(['a-ben-anna']);
    await sync();
    expect(server.served).toEqual(['append ben', 'append anna']);
    expectToAgree();
  });

  test('during a request neither drops the task nor blames anyone', async () => {
    const id = server.add('a');
    const change = server.change.bind(server);
    // Signs out in the middle of the request and then refuses it, without changing the note. The
    // task has to stay queued, so that it is done once after the next sign-in.
    server.change = () => {
      client.user.id = undefined;
      client.dispatch(signOut());
      throw new HttpError(401, 'Who are you?');
    };
    client.dispatch(client.Actions.append({ id, text: 'b' }));
    await settle();
    expect(client.getState().errors).toBe(0);
    server.change = change;
    client.user.id = 'anna';
    await sync();
    expect(textsOf(server.notes)).toEqual(['ab']);
  });
});
