/*
 * Drives the bidirectional engine against an in-memory list, with requests that stay open until
 * the test answers or fails them by name, so that overlapping ones finish in a chosen order.
 * Fragments the engine stores are merged into that list, and later decisions read it back.
 * Expectations look at recorded scrolls, the anchor, open requests and the chains. In a chain
 * string each letter is an item, oldest first; `|` marks an end with nothing beyond it, `?` one
 * where more may exist.
 */
import { nullId } from '../../runtime/helpers';
import { type AroundResult, createBidirectional, findAnchor, type PageResult } from './bidirectional';
import { LinkedListHelpers } from './linkedList';
import { chainsOf, listOf } from './testLists';

/** Each answer comes when the test gives it. */
function openList(...chains: string[]) {
  let list = listOf(...chains);
  let anchorId: string | undefined;
  const asked: { name: string; answer(value: unknown): void; fail(): void }[] = [];
  const scrolls: unknown[] = [];
  const ask = <Answer>(name: string) =>
    new Promise<Answer>((resolve, reject) =>
      asked.push({ name, answer: resolve as (value: unknown) => void, fail: () => reject(new Error('offline')) }),
    );
  // Runs after the pending promise callbacks, so the engine has gone as far as it can without
  // another answer.
  const settle = () => new Promise((resolve) => setImmediate(resolve));
  const reply = async (name: string, act: (request: (typeof asked)[number]) => void) => {
    const at = asked.findIndex((request) => request.name === name);
    // Without the check, an index of -1 would make `splice` take the last request instead of none.
    const [request] = at < 0 ? [] : asked.splice(at, 1);
    // Makes an answer also an assertion that the engine had asked for exactly this.
    if (!request) throw new Error(`Nobody asked for ${name}`);
    act(request);
    await settle();
  };
  const engine = createBidirectional<string>({
    pageSize: 3,
    edgeThreshold: 100,
    getIdFromItem: (id) => id,
    getLinkedList: () => list,
    storeLinkedList(fragment) {
      list = LinkedListHelpers.insert(list, fragment);
    },
    fetchBeforeId: (id) => ask<PageResult<string>>(`before ${id}`),
    fetchAfterId: (id) => ask<PageResult<string>>(`after ${id}`),
    fetchAroundId: (id) => ask<AroundResult<string> | undefined>(`around ${id}`),
    fetchLast: () => ask<PageResult<string>>('last'),
    onAnchorChange(id) {
      anchorId = id;
    },
    scrollToDataId: async (...scroll) => void scrolls.push(scroll),
  });
  const scrollTo = (scroll: number) => engine.onScroll({ contentHeight: 100, scrollHeight: 1000, scroll });
  return {
    scrolls,
    show: async (id?: string) => {
      // Not awaited, as it may hang on a request that the test answers later. A failed `last`
      // rejects it, which is expected here.
      engine.startFromId(id).catch(() => {});
      await settle();
    },
    resume: engine.resume,
    cancel: engine.cancel,
    // The first position only sets the direction: 0 after 500 counts as towards older, 900 after
    // 500 as towards newer.
    scrollUp: () => [500, 0].forEach(scrollTo),
    scrollDown: () => [500, 900].forEach(scrollTo),
    answer: (name: string, value?: unknown) => reply(name, (request) => request.answer(value)),
    fail: (name: string) => reply(name, (request) => request.fail()),
    getAsked: () => asked.map(({ name }) => name),
    getAnchor: () => findAnchor(list, anchorId)?.itemId,
    getChains: () => chainsOf(list),
  };
}

const around = { before: ['a'], item: 'b', after: ['c'], ends: { before: true, after: false } };

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) jest.spyOn(console, method).mockImplementation();
});

test('a jump within the window scrolls, one to a loaded place shows it, one to elsewhere loads it', async () => {
  const list = openList('?xyz|', '?mn?');
  await list.show('y');
  await list.show('z');
  // `z` is in the chain already on screen, so the view scrolls and the anchor stays.
  expect(list.getAnchor()).toBe('y');
  await list.show('n');
  expect(list.getAnchor()).toBe('n');
  await list.show('b');
  await list.answer('around b', around);
  expect(list.scrolls).toEqual([
    ['y', { index: 1, length: 3 }, true, false],
    ['z', { index: 2, length: 3 }, true, true],
    ['n', { index: 1, length: 2 }, true, false],
    ['b', { index: 1, length: 3 }, true, false],
  ]);
  expect(list.getChains()).toEqual(['?xyz|', '?mn?', '|abc?']);
});

test('of several requests only the newest changes what is on screen, and none does after one has gone elsewhere', async () => {
  const list = openList('?xyz|');
  await list.show('b');
  await list.show('y');
  await list.answer('around b', around);
  await list.show('m');
  list.cancel();
  // The answer still goes into the list, but its request is no longer the newest, so neither
  // anchor nor scroll follows.
  await list.answer('around m', { ...around, item: 'm' });
  expect(list.scrolls).toHaveLength(1);
  expect(list.getAnchor()).toBe('y');
});

test.each([
  ['messages', { items: ['x', 'y'], end: false }, 'y', ['?xy|']],
  ['no message at all', { items: [], end: true }, nullId, [`|${nullId}|`]],
])(
  'where the message to open at is gone, a room with %s opens at its newest end',
  async (_case, page, anchor, chains) => {
    const list = openList();
    await list.show('gone');
    await list.answer('around gone');
    await list.answer('last', page);
    expect([list.getAnchor(), list.getChains()]).toEqual([anchor, chains]);
  },
);

test('what is on screen stays when the newest messages cannot be loaded', async () => {
  const list = openList('|ab?');
  await list.show('a');
  await list.show();
  expect(list.getAnchor()).toBeUndefined();
  // Joins the open `last` request, so the single failure below ends both calls and leaves nothing
  // asked.
  await list.show();
  await list.fail('last');
  expect([list.getAnchor(), list.getAsked()]).toEqual(['a', []]);
  await list.show();
  expect(list.getAsked()).toEqual(['last']);
});

test('whoever comes to an end of what is in memory gets more there without a scroll', async () => {
  const list = openList('?abcd?');
  await list.show('a');
  // With a page size of 3, only the first or last row of a chain counts as beside an end. `a` is
  // at index 0; four rows from it to the newest are too many to ask for later ones.
  expect(list.getAsked()).toEqual(['before a']);
  await list.answer('before a', { items: ['x', 'y'], end: true });
  expect(list.getChains()).toEqual(['|xyabcd?']);
});

test('what somebody jumps to at an end of the window stays in view as more comes in there, until they scroll', async () => {
  const list = openList('?abcd?');
  await list.show('c');
  await list.show('a');
  await list.answer('before a', { items: ['y', 'z'], end: false });
  // `y` and `z` moved `a` from index 0 to 2, which triggers a second scroll to it.
  expect(list.scrolls.at(-1)).toEqual(['a', { index: 2, length: 6 }, true, true]);
  await list.show('y');
  // Scrolling ends the hold on `y`, so the arrival of `x` moves it without another scroll.
  list.scrollDown();
  await list.answer('before y', { items: ['x'], end: true });
  expect(list.scrolls.at(-1)).toEqual(['y', { index: 0, length: 6 }, true, true]);
});

test('each end of the window is asked for more once, and again after a failure, also without another scroll', async () => {
  const list = openList('?cd?');
  await list.show('c');
  list.scrollUp();
  list.scrollUp();
  expect(list.getAsked()).toEqual(['before c']);
  await list.fail('before c');
  list.scrollUp();
  await list.fail('before c');
  list.resume();
  // The first call emptied the set of failed ends, so this one asks for nothing.
  list.resume();
  list.scrollDown();
  await list.answer('before c', { items: ['a', 'b'], end: true });
  await list.answer('after d', { items: ['e'], end: true });
  // Both ends are finished now, so coming near them sends no request.
  list.scrollUp();
  list.scrollDown();
  expect([list.getChains(), list.getAsked()]).toEqual([['|abcde|'], []]);
});
