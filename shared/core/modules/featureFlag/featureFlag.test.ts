import type { FlagContext, FlagMap } from 'platform/featureFlags/contract';
import type { FlagUser } from './launchDarklyService';

const mockStorage = new Map<string, unknown>();
let mockReadStorage = async () => {};
jest.mock('platform/storage', () => ({
  storage: {
    async getItem(key: string) {
      await mockReadStorage();
      return mockStorage.get(key);
    },
    setItem: async (key: string, value: unknown) => void mockStorage.set(key, value),
  },
}));
const mockTrack = jest.fn<void, [flags: FlagMap]>();
jest.mock('platform/analytics', () => ({ productAnalytics: { setTrackContextFeatureFlags: mockTrack } }));

/** Gives every context the flags set for it, and tells of a change when asked to. */
const mockService = {
  flagsOf: (_context: FlagContext): FlagMap => ({}),
  contexts: [] as FlagContext[],
  announce: () => {},
};
jest.mock('platform/featureFlags', () => ({
  flagClient: {
    configure: async (_settings: object, context: FlagContext) => void mockService.contexts.push(context),
    identify: async (context: FlagContext) => void mockService.contexts.push(context),
    allFlags: async () => mockService.flagsOf(mockService.contexts.at(-1) as FlagContext),
    registerAllFlagsListener(_key: string, listener: () => void) {
      mockService.announce = listener;
    },
  },
}));

const settle = () => new Promise(setImmediate);

/** A new process of the app on the same device. */
function launch() {
  jest.resetModules();
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const featureFlag = require('.') as typeof import('.');
  const store = getStore<import('.').FeatureFlagSlice>();
  injectReducer('featureFlag', featureFlag.featureFlagReducers);
  return {
    ...featureFlag,
    start: () => injectSaga(featureFlag.featureFlagSagas),
    items: () => featureFlag.selectFeatureFlags(store.getState()),
  };
}

beforeEach(() => {
  mockStorage.clear();
  mockService.contexts = [];
  mockService.flagsOf = () => ({});
});

test("the service's first answer replaces all flags, however late the stored ones come; later ones add to it", async () => {
  mockStorage.set(
    'persist:featureFlags',
    JSON.stringify({ items: '{"STORED":1,"ENTER_ROOM_NAME_VARIANT":"name-only"}' }),
  );
  let endReading = () => {};
  mockReadStorage = () => new Promise((resolve) => (endReading = resolve));
  mockService.flagsOf = () => ({ FIRST: 1 });
  const app = launch();
  app.start();
  await settle();
  expect(app.items()).toEqual(app.defaultFeatureFlags);
  endReading();
  await settle();
  expect(app.items()).toEqual({ FIRST: 1 });

  mockService.flagsOf = () => ({ SECOND: 2 });
  mockService.announce();
  await settle();
  expect(app.items()).toEqual({ FIRST: 1, SECOND: 2 });
  expect(mockTrack).toHaveBeenLastCalledWith({ FIRST: 1, SECOND: 2 });

  mockReadStorage = async () => {};
  mockService.flagsOf = () => new Promise(() => {}) as never;
  const next = launch();
  next.start();
  await settle();
  expect(next.items()).toEqual({ FIRST: 1, SECOND: 2 });
});

const joinedAt = new Date(0);
test.each<[string, FlagUser | null, FlagContext['user']]>([
  ['nobody', null, undefined],
  ['an id', { user: { id: 'ann' }, auth: { email: null } }, { kind: 'user', key: 'ann' }],
  [
    'a whole user',
    {
      user: {
        id: 'ann',
        createdAt: joinedAt,
        pools: { a: { role: 'standard' }, b: { role: 'owner' }, c: { role: 'external' } },
      },
      auth: { email: 'ann@site.example' },
    },
    {
      kind: 'user',
      key: 'ann',
      createdAt: '1970-01-01T00:00:00.000Z',
      emailDomain: 'site.example',
      poolIds: ['a', 'b', 'c'],
      poolCount: 3,
      highestRole: 'owner',
    },
  ],
  [
    'a user without pools',
    { user: { id: 'ann', pools: {} }, auth: {} },
    { kind: 'user', key: 'ann', poolIds: [], poolCount: 0 },
  ],
])('the service is told of %s', async (_, user, described) => {
  const { LaunchDarklyService } = launch();
  await LaunchDarklyService.init();
  await LaunchDarklyService.setUser(user);
  const platform = { key: 'android' };
  expect(mockService.contexts.at(-1)).toEqual({ kind: 'multi', platform, ...(described && { user: described }) });
});

test('who signs in while the client starts is identified once, before any flag is published', async () => {
  const { LaunchDarklyService } = launch();
  mockService.flagsOf = ({ user }) => ({ for: user?.key });
  const published: FlagMap[] = [];
  await Promise.all([
    LaunchDarklyService.init(),
    LaunchDarklyService.setUser({ user: { id: 'bob' }, auth: {} }),
    LaunchDarklyService.setUser({ user: { id: 'ann' }, auth: {} }),
    LaunchDarklyService.init(),
  ]);
  LaunchDarklyService.subscribe((flags) => published.push(flags));
  await settle();
  expect(mockService.contexts.map(({ user }) => user?.key)).toEqual([undefined, 'ann']);
  expect(published).toEqual([{ for: 'ann' }]);
});
