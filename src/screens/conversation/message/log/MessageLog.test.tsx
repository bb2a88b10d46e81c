/*
 * Presses log messages of several kinds and checks where each press leads. Every case renders the
 * log with a small store and a mocked navigation, then compares what was navigated to, or the
 * alert shown, with the expected list.
 */
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { i18nReady } from 'shared/core/localisation/i18n';
import { alertReducers } from 'shared/core/modules/alert';
import type { DisplayedMessage } from 'shared/core/modules/message';
import { makeLog } from 'shared/core/modules/message/testMessages';
import { MessageLog } from './MessageLog';

/**
 * Jest lifts the mock below above the imports, so the mock calls this function through a wrapper,
 * which looks it up when navigation happens and not while the module loads.
 */
const mockNavigate = jest.fn();
jest.mock('src/navigation', () => ({ navigationService: { navigate: (...to: unknown[]) => mockNavigate(...to) } }));

type Log = Extract<DisplayedMessage, { type: 'log' }>;

const gone = { relatedRessourceDeleted: true };
const workflow = { type: 'workflowMessage', text: 'Checked by the system' };
/**
 * Builds a group with one created log per event given, in the same order; the group's own room is
 * that of makeLog unless a case overrides it.
 */
const group = (...events: object[]): Log => {
  const messages = events.map((event) => makeLog({ event }));
  return { ...makeLog(), event: { type: 'group', groupedBy: 'folderCreated', messages } };
};

async function press(message: Log) {
  const store = configureStore({
    reducer: combineReducers({
      alert: alertReducers,
      // These three slices never change; they hold just enough for the selectors that the log
      // uses.
      user: (state = { userAuth: { uid: 'ann' }, users: {}, blockedUserIds: {} }) => state,
      pool: (state = { pools: {} }) => state,
      schema: (state = { schemas: {} }) => state,
    }),
  });
  // The mock is shared by all cases, so calls of an earlier one must go first.
  mockNavigate.mockClear();
  await render(
    <Provider store={store}>
      <MessageLog message={message} />
    </Provider>,
  );
  // A card that leads nowhere has no button role, so nothing is found, nothing is pressed and the
  // result stays empty.
  const card = screen.queryByRole('button');
  if (card) await fireEvent.press(card);
  const { alert } = store.getState();
  // Puts both outcomes into one list: a navigation adds its screen and parameters, an alert its
  // title. A press that did both would fail the comparison.
  return [...mockNavigate.mock.calls.flat(), ...(alert.type ? [alert.title] : [])];
}

// Jest waits for the returned promise, so no case renders before the translations are ready.
beforeAll(() => i18nReady);

/**
 * A log that sets just its room is expected to lead here, so the other two ids must match the
 * defaults of makeLog.
 */
const record = { roomId: 'site', schemaId: 'defects', folderId: 'leak' };

test.each<[string, Log, unknown[]]>([
  ['a record', makeLog({ roomId: 'site' }), ['ModularFolderDetails', record]],
  ['a record that is gone', makeLog({ event: gone }), ['modularFolderNoLongerExists']],
  [
    'several records, of which one is left',
    { ...group(gone, {}), roomId: 'site' },
    ['ModularFolders', { roomId: 'site', schemaId: 'defects' }],
  ],
  ['several records that are all gone', group(gone, gone), ['modularFoldersNoLongerExist']],
  [
    "a workflow's work on a record",
    makeLog({
      roomId: 'site',
      event: { ...workflow, source: { type: 'modularFolder', id: 'leak', schemaId: 'defects' } },
    }),
    ['ModularFolderDetails', record],
  ],
  ['any other work of a workflow', makeLog({ event: workflow }), []],
])('a press on the news of %s leads to the right place', async (_news, log, expected) => {
  expect(await press(log)).toEqual(expected);
});
