/*
 * Runs the attach flow against a small store with the real message and loader reducers and fixed
 * state for the rest. The first panel is replaced by a single text that leads into one folder, so
 * the tests are about moving between folders, filing and starting over. Each test opens the flow
 * through a helper, which selects a message before it renders and returns ways to end and restart
 * the selection.
 */
import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { type Directory, ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import { loaderReducers } from 'shared/core/modules/loader';
import { actions, messageReducers } from 'shared/core/modules/message';
import { PortalHost, PortalProvider } from 'shared/uiKit';
import { AttachMessageSelectionFlow } from '.';

const mockPanel = ({ onDirectoryPress }: { onDirectoryPress: (directoryId: string) => void }) => (
  <Text onPress={() => onDirectoryPress('photos')}>All places</Text>
);
// Jest lifts this call above the imports, so the factory may run before the constant has its
// value. The inner function reads it at render time, when it is set.
jest.mock('./AttachMessagePanel', () => ({ AttachMessagePanel: (props: never) => mockPanel(props) }));

const makeDirectory = (id: string, name: string, parentId: string): Directory => ({
  id,
  name,
  parentId,
  roomId: 'site',
  index: 0,
  files: [],
  depth: 1,
  deepestChildDepth: 0,
});
/**
 * North side lies inside Photos, and Photos at the root: one step down and one step back up can be
 * tried.
 */
const state = {
  app: { network: { isInternetReachable: true } },
  directory: {
    directories: [makeDirectory('photos', 'Photos', ROOT_DIRECTORY_ID), makeDirectory('north', 'North side', 'photos')],
    loadedRoomIds: ['site'],
    messageIdToDirectoryIds: {},
  },
  miniMedia: { medias: {} },
  pool: { currentLocation: {}, pools: {} },
  user: { users: {} },
};

async function openFlow() {
  const filed: unknown[] = [];
  const store = configureStore({
    middleware: (getDefaults) => getDefaults({ serializableCheck: false }),
    reducer: combineReducers({
      app: (app = state.app) => app,
      directory: (directory = state.directory) => directory,
      miniMedia: (miniMedia = state.miniMedia) => miniMedia,
      pool: (pool = state.pool) => pool,
      user: (user = state.user) => user,
      loader: loaderReducers,
      message: messageReducers,
      // A reducer sees every action, so this one serves as a spy: it notes the directory of each
      // filing and keeps null as its state, because a reducer may not return undefined.
      log: (_: unknown = null, action: UnknownAction) => {
        if (actions.attachInDirectoryFromSelection.match(action)) filed.push(action.payload.directoryId);
        return null;
      },
    }),
  });
  const selection = { roomId: 'site', selectionType: 'attach', selectionSource: 'photoGallery' } as const;
  const begin = () => {
    store.dispatch(actions.toggleSelectMessages({ ...selection, messageIds: ['wall'], selectState: true }));
    store.dispatch(actions.setMessageSelectionProperties({ ...selection, status: 'inDialogFlow' }));
  };
  begin();
  // Two flows share the room but not the source. If the other one opened too, the texts would be
  // found twice and the queries would throw.
  await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <PortalProvider>
          <AttachMessageSelectionFlow roomId="site" selectionSource="photoGallery" onClose={() => {}} />
          <AttachMessageSelectionFlow roomId="site" selectionSource="conversation" onClose={() => {}} />
          <PortalHost />
        </PortalProvider>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  return {
    filed,
    begin: () => act(begin),
    end: () => act(() => store.dispatch(actions.deselectMessage({ roomId: 'site', all: true }))),
  };
}

const press = (text: string) => fireEvent.press(screen.getByText(text));
/** Out of the panel that lies over the others. */
async function goBack(): Promise<void> {
  // Each open panel has such a button. The last in the tree is that of the panel rendered last.
  const button = screen.getAllByLabelText('close').at(-1);
  if (button) await fireEvent.press(button);
}

test('people go down into folders and back up, and file into the one they see', async () => {
  const { filed } = await openFlow();
  await press('All places');
  await press('North side');
  // The title now names the inner folder, so the outer name is gone.
  expect(screen.queryByText('Photos')).toBeNull();
  await goBack();
  await press('attachHere');
  expect(filed).toEqual(['photos']);
  await press('North side');
  // Cancel leaves from the inner folder at once, without a stop at Photos.
  await press('cancel');
  await waitFor(() => expect(screen.queryByText('attachHere')).toBeNull());
});

test('the next messages can go anywhere again', async () => {
  const { begin, end } = await openFlow();
  await press('All places');
  await end();
  await begin();
  // The folder of the earlier selection must be forgotten, or the flow would open there again.
  expect(screen.getByText('All places')).toBeVisible();
  await waitFor(() => expect(screen.queryByText('attachHere')).toBeNull());
});
