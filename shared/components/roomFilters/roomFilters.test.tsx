/*
 * Drives the whole filter sheet through its rendered texts and buttons, against a store whose
 * state is fixed. Each test opens the sheet for a user with a given role, presses its way through
 * the pages, and checks either the summaries on the first page or what reaches onFilter. Texts are
 * matched by their translation keys, such as roomFilters.status, and not by translated words.
 */
import { configureStore } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import type { RawRoleId } from 'shared/core/backend/raw';
import { makeColumn, makeSection } from 'shared/core/domain/schema/testSchema';
import type { RoomSchema } from 'shared/core/domain/schema/types';
import { ActorContext } from 'shared/core/modules/actor';
import { DEFAULT_ROOM_FILTERS, type RoomFilters } from 'shared/core/modules/filter';
import { OfflineSchemaStateActions, schemaReducers } from 'shared/core/modules/schema';
import { RoomFiltersSheetComposition } from '.';

/**
 * Gives each label its lowercase form as id and its position as index: options('Site', 'Office')
 * yields site with index 0 and office with index 1.
 */
const options = (...labels: readonly string[]) =>
  Object.fromEntries(labels.map((label, index) => [label.toLowerCase(), { label, color: '', index }]));
/**
 * Labels may be combined while a room has a single status, so the two columns cover both kinds of
 * selection.
 */
const rooms: RoomSchema = {
  id: 'rooms',
  collection: 'room',
  poolId: 'acme',
  name: 'Rooms',
  icon: '',
  roomCardDisplayColumns: [],
  rootSection: makeSection('root', [
    makeColumn('labels', { type: 'selectMultiple', options: options('Site', 'Office') }),
    makeColumn('status', { type: 'selectSingle', options: options('Open', 'Done') }),
  ]),
  updatedAt: new Date(0),
};

type Role = 'external' | 'standard' | 'administrator';
/**
 * The actor's claims hold these short ids, while the user records hold the role by its full name,
 * so a role has to be given in both forms.
 */
const roleIds: Record<Role, RawRoleId> = { external: 'ext', standard: 'std', administrator: 'adm' };
const person = (username: string, role: Role) => ({ username, pools: { acme: { role, joinedAt: new Date(0) } } });

/**
 * Renders the sheet for Ann, whose role varies, beside Eve and Bob, whose roles don't. Support
 * sets both the actor's claim and the user's superRole, so that the two sources agree on who she
 * is.
 */
async function open({ role = 'standard', support = false }: { role?: Role; support?: boolean } = {}) {
  const users = { ann: person('Ann', role), eve: person('Ève', 'external'), bob: person('Bob', 'standard') };
  const actor = { userId: 'ann', claims: { support, pools: { acme: { roles: [roleIds[role]] } } } };
  const state = {
    actor: { value: actor },
    pool: { pools: { acme: { id: 'acme' } }, currentLocation: { poolId: 'acme' } },
    schema: schemaReducers(undefined, OfflineSchemaStateActions.set({ aggregates: { rooms } })),
    user: {
      userAuth: { uid: 'ann' },
      currentUser: { id: 'ann', pools: users.ann.pools, superRole: support ? 'administrator' : undefined },
      users,
      poolUsers: { acme: users },
    },
  };
  // The reducer gives back the state it was given, so dispatched actions change nothing and what
  // the tests see change comes from the sheet itself.
  const store = configureStore({ reducer: (before = state) => before, middleware: (get) => get({ thunk: false }) });
  const onFilter = jest.fn();
  const onClose = jest.fn();
  // What is applied is laid over the defaults, so a test names just the filters that it cares
  // about.
  const draw = (applied: Partial<RoomFilters> = {}) => (
    <Provider store={store}>
      <ActorContext value={actor}>
        <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
          <RoomFiltersSheetComposition
            poolId="acme"
            onFilter={onFilter}
            initialRoomFilters={{ ...DEFAULT_ROOM_FILTERS, ...applied }}
            defaultRoomFilters={DEFAULT_ROOM_FILTERS}
            onClose={onClose}
          />
        </SafeAreaInsetsContext>
      </ActorContext>
    </Provider>
  );
  const { rerender } = await render(draw());
  // Drawing again with other applied filters keeps the same store and mounted sheet, as when
  // filters change from outside while it is open.
  return { onFilter, onClose, apply: (applied: Partial<RoomFilters>) => rerender(draw(applied)) };
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const choose = (name: string) => fireEvent.press(screen.getByText(name));
/**
 * The first page has one button per filter, whose accessibility value is the summary of what was
 * chosen.
 */
const summaryOf = (page: string) => screen.getByRole('button', { name: `roomFilters.${page}` });

// Each row gives the user, the number of radio buttons on the visibility page, and whether the
// responsible can be filtered by. An external user doesn't get that last page.
test.each<[{ role: Role; support?: boolean }, number, boolean]>([
  [{ role: 'external' }, 1, false],
  [{ role: 'standard' }, 1, true],
  [{ role: 'administrator' }, 2, true],
  [{ role: 'standard', support: true }, 3, true],
])('%j chooses among %d visibilities, and the responsible: %s', async (who, count, listsMembers) => {
  await open(who);
  expect(screen.queryByText('roomFilters.responsible') !== null).toBe(listsMembers);
  await press('roomFilters.visibility');
  expect(screen.getAllByRole('radio')).toHaveLength(count);
});

test('what the pages have chosen is applied together, from any of them, and taken back page by page', async () => {
  const { onFilter, onClose } = await open();
  await press('roomFilters.label');
  // Office is pressed before Site although the column lists Site first, so the summary below
  // proves that the order of choosing is kept.
  await choose('Office');
  await choose('Site');
  await press('close');
  expect(summaryOf('label')).toHaveAccessibilityValue({ text: 'Office, Site' });

  await press('roomFilters.status');
  // Nothing has been chosen on this page yet, so there is nothing to erase, even though labels are
  // already chosen on another.
  expect(screen.getByRole('button', { name: 'roomFilters.eraseActionLabel' })).toBeDisabled();
  await choose('Done');
  // Pressed again, it stays chosen.
  await choose('Done');
  // Choosing alone changes the draft; the filters are handed over when the filter button is
  // pressed.
  expect(onFilter).not.toHaveBeenCalled();
  await press('roomFilters.filterActionLabel');
  expect(onFilter).toHaveBeenCalledWith(
    expect.objectContaining({ statusId: 'done', labelIds: ['office', 'site'], visibility: 'member' }),
  );
  expect(onClose).toHaveBeenCalledTimes(1);

  // The sheet is still drawn, since onClose is a mock, and the status page is still the open one.
  // Erasing there takes back the status and leaves the labels.
  await press('roomFilters.eraseActionLabel');
  await press('close');
  expect(summaryOf('status')).not.toHaveAccessibilityValue({ text: 'Done' });
  expect(summaryOf('label')).toHaveAccessibilityValue({ text: 'Office, Site' });
  // Resetting from the first page hands over the defaults at once, without a press on the filter
  // button.
  await press('roomFilters.resetActionLabel');
  expect(onFilter).toHaveBeenLastCalledWith(DEFAULT_ROOM_FILTERS);
  expect(screen.getByRole('button', { name: 'roomFilters.resetActionLabel' })).toBeDisabled();
});

test('filters that are applied meanwhile take the place of what was being chosen', async () => {
  const { apply } = await open();
  await press('roomFilters.label');
  await choose('Office');
  // Office was chosen but not applied, so it has to give way to the new filters. The id gone has
  // no option in the column, and the summary is expected to leave it out.
  await apply({ labelIds: ['site', 'gone'], responsibleId: 'bob' });
  await press('close');
  expect(summaryOf('label')).toHaveAccessibilityValue({ text: 'Site' });
  expect(summaryOf('responsible')).toHaveAccessibilityValue({ text: 'Bob' });
});

test('the responsible is found without accents and capitals', async () => {
  const { onFilter } = await open();
  await press('roomFilters.responsible');
  for (const name of ['Ann (you)', 'Bob', 'Ève (externalShort)']) expect(screen.getByText(name)).toBeVisible();
  // The search has no accent, no capital and a trailing space, and still has to match "Ève".
  await fireEvent.changeText(screen.getByTestId('searchbar'), 'eve ');
  expect(screen.queryByText('Bob')).toBeNull();
  await choose('Ève (externalShort)');
  await press('roomFilters.filterActionLabel');
  expect(onFilter).toHaveBeenCalledWith(expect.objectContaining({ responsibleId: 'eve' }));
});
