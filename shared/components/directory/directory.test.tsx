/*
 * Renders the folder list, the flow for a new folder and the rename sheet against a store made
 * mostly of the app's own reducers, and checks what people see and which actions they cause. The
 * store has just the default middleware, so a command is noted and reduced, but nothing carries it
 * out. The helper show fills the store, renders the content and returns the store with its log.
 * Texts are looked up by their translation keys.
 */
import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { alerts } from 'platform/alerts';
import type { ComponentProps, ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider, useSelector } from 'react-redux';
import { type Directory, ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import type { Actor } from 'shared/core/domain/permissions';
import { ActorContext } from 'shared/core/modules/actor';
import { appReducers, updateNetworkState } from 'shared/core/modules/app';
import { actions, DirectoryActions, DirectorySelectors, directoryReducers } from 'shared/core/modules/directory';
import { draftReducer } from 'shared/core/modules/draft';
import { loaderReducers } from 'shared/core/modules/loader';
import { actions as messageActions, messageReducers } from 'shared/core/modules/message';
import { MiniMediaActions, miniMediaReducers } from 'shared/core/modules/miniMedia';
import { userReducers } from 'shared/core/modules/user';
import { navigationService } from 'shared/core/runtime/navigationService';
import { ContextMenuProvider, PortalHost, PortalProvider } from 'shared/uiKit';
import { AddDirectoryFlow, DirectoryList } from '.';
import { RenameDirectorySheet } from './names/RenameDirectorySheet';

jest.mock('platform/analytics', () => ({ productAnalytics: { track: jest.fn(async () => {}) } }));

/**
 * The id of the file and that of its message are the same, so the selections below can be compared
 * with these short names.
 */
const makeFile = (messageId: string): MiniMedia => ({
  id: messageId,
  messageId,
  roomId: 'site',
  isMiniMedia: true,
  type: 'document',
  name: `${messageId}.pdf`,
  downloadUrl: 'https://files/plan',
  createdAt: new Date(2026, 4, 7),
  updatedAt: new Date(2026, 4, 7),
});

/**
 * By default a confirmed, empty folder at the top of the room. The changes are spread last and
 * therefore win.
 */
const makeDirectory = (id: string, changes: Partial<Directory> = {}): Directory => ({
  id,
  roomId: 'site',
  name: id,
  index: 0,
  parentId: ROOT_DIRECTORY_ID,
  depth: 1,
  deepestChildDepth: 0,
  files: [],
  ...changes,
});

/**
 * The folders given here go into the store, where counts and look-ups find them. They don't reach
 * the content, so a test for the list passes its folders twice: as props and here.
 */
async function show(content: ReactNode, directories: readonly Directory[], role = 'own') {
  const log: UnknownAction[] = [];
  const store = configureStore({
    // The files carry Date objects, which the default check for serialisable values would complain
    // about.
    middleware: (getDefaults) => getDefaults({ serializableCheck: false }),
    reducer: combineReducers({
      app: appReducers,
      directory: directoryReducers,
      draft: draftReducer,
      loader: loaderReducers,
      message: messageReducers,
      miniMedia: miniMediaReducers,
      user: userReducers,
      // A fixed slice with the one pool in which the role of 'ann' applies.
      pool: (pool = { pools: { company: { id: 'company' } }, currentLocation: { poolId: 'company' } }) => pool,
      // Sees each action that reaches the store. The list is kept outside the state, so a test can
      // read it at any moment without a selector.
      log: (_: unknown = null, action: UnknownAction) => {
        log.push(action);
        return null;
      },
    }),
  });
  store.dispatch(actions.DirectoryStateActions.setForRoom({ roomId: 'site', directories }));
  // Drops the store's start and the filling, so that the log begins with what the rendering
  // causes. It is emptied in place because the reducer goes on writing to this same array.
  log.length = 0;
  await render(
    <Provider store={store}>
      <ActorContext
        value={{ userId: 'ann', claims: { support: false, pools: { company: { roles: [role] } } } } as Actor}
      >
        <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
          <PortalProvider>
            <ContextMenuProvider>{content}</ContextMenuProvider>
            <PortalHost />
          </PortalProvider>
        </SafeAreaInsetsContext>
      </ActorContext>
    </Provider>,
  );
  return { store, log };
}

/**
 * The given props come last and can replace any default, such as the folder that holds the files.
 */
const list = (directories: readonly Directory[], props: Partial<ComponentProps<typeof DirectoryList>> = {}) => (
  <DirectoryList
    roomId="site"
    directoryId={ROOT_DIRECTORY_ID}
    directories={directories}
    onPressDirectory={() => {}}
    {...props}
  />
);
/**
 * The card builds this test id from the folder's name, so names have to differ within a test.
 */
const card = (name: string) => screen.getByTestId(`ide2e-ticket-${name}`);

test('the ninth folder waits behind a button, and a folder counts what lies in it and below', async () => {
  // With Plans in front these make nine, so at a crop size of eight only 'h' is folded.
  const eight = [...'abcdefgh'].map((id, index) => makeDirectory(id, { index }));
  const directories = [makeDirectory('Plans', { files: [makeFile('one'), makeFile('two')] }), ...eight];
  // Lies in Plans and is known to the store alone, not to the list. Its one file and the two
  // directly in Plans make the 3 expected below.
  const below = makeDirectory('Old', { parentId: 'Plans', files: [makeFile('three')] });
  await show(list(directories, { cropListSize: 8 }), [...directories, below]);
  expect(within(card('Plans')).getByText('3')).toBeTruthy();
  expect(within(card('a')).queryByText('0')).toBeNull();
  expect(screen.queryByTestId('ide2e-ticket-h')).toBeNull();
  await fireEvent.press(screen.getByText('displayMoreCount'));
  expect(card('h')).toBeTruthy();
  expect(screen.getByText('showLess')).toBeTruthy();
});

test.each([
  ['own', ['directoryActions.rename', 'download', 'del']],
  ['std', ['download']],
])('who is %s may do this to a folder', async (role, labels) => {
  const { log } = await show(list([makeDirectory('Plans')]), [makeDirectory('Plans')], role);
  await fireEvent(card('Plans'), 'longPress');
  const all = ['directoryActions.rename', 'download', 'del'];
  // Going through the full list shows missing entries as well as surplus ones: for 'std' it also
  // proves that renaming and deleting are not offered.
  expect(all.filter((label) => screen.queryByText(label))).toEqual(labels);
  await fireEvent.press(screen.getByText('download'));
  expect(log.some(DirectoryActions.downloadDirectory.match)).toBe(true);
  // The menu is opened a second time because the entry must now be there but disabled, so that a
  // running download can't be started again.
  await fireEvent(card('Plans'), 'longPress');
  expect(screen.getByLabelText('download').props.accessibilityState).toMatchObject({ disabled: true });
});

// The last column holds the calls to navigate that a deletion must cause. An empty one also makes
// the test set up a selection of messages first.
test.each([
  ['the top', ROOT_DIRECTORY_ID, [['ConversationFolder', { roomId: 'site' }]]],
  ['another folder', 'Site', [['RoomDirectory', { roomId: 'site', directoryId: 'Site' }]]],
  ['the top, beside messages that look for a place', ROOT_DIRECTORY_ID, []],
])('a folder of %s goes once people have said so, and its place shows', async (_, parentId, places) => {
  const navigate = jest.spyOn(navigationService, 'navigate').mockImplementation();
  // No alert shows; the mock keeps the question, so that the test can press its button by hand.
  const ask = jest.spyOn(alerts, 'show').mockImplementation();
  const { log, store } = await show(list([makeDirectory('Plans', { parentId })]), []);
  if (places.length === 0) {
    // Both actions below carry the same room, type and source, so that they concern one and the
    // same selection: the first puts a message into it, the second marks it as being in its
    // dialog. In that state the deletion must not navigate away.
    const selection = { roomId: 'site', selectionType: 'attach', selectionSource: 'conversation' } as const;
    const { setMessageSelectionProperties, toggleSelectMessages } = messageActions;
    await act(() => {
      store.dispatch(toggleSelectMessages({ ...selection, messageIds: ['wall'], selectState: true }));
      store.dispatch(setMessageSelectionProperties({ ...selection, status: 'inDialogFlow' }));
    });
  }
  await fireEvent(card('Plans'), 'longPress');
  await fireEvent.press(screen.getByText('del'));
  // Choosing the entry only asks; the removal has to wait for the answer.
  expect(log.some(DirectoryActions.remove.match)).toBe(false);
  // The first button is the one that confirms.
  ask.mock.calls[0]?.[0].buttons[0]?.onPress?.();
  expect(log.some(DirectoryActions.remove.match)).toBe(true);
  expect(navigate.mock.calls).toEqual(places);
  // Puts the real functions back and drops the recorded calls, so that the next row finds its own
  // question at index 0 and counts its own navigation.
  jest.restoreAllMocks();
});

test('a folder that is only being made can neither be opened nor changed', async () => {
  const open = jest.fn();
  const directory = makeDirectory('Plans', { optimistic: true });
  await show(list([directory], { onPressDirectory: open }), [directory]);
  // Both gestures are tried, as each has its own way in: the press would call the handler, and the
  // long press would show a menu with the download entry.
  await fireEvent.press(card('Plans'));
  await fireEvent(card('Plans'), 'longPress');
  expect(open).not.toHaveBeenCalled();
  expect(screen.queryByText('download')).toBeNull();
});

// Names are compared with their case but without outer spaces: 'plans' is free beside 'Plans',
// while 'Plans ' is taken. A folder that isn't confirmed yet doesn't block its name. An empty or
// blank name is refused without the message that it exists already.
test.each([
  ['Walls', true, false],
  ['plans', true, false],
  ['Plans', false, true],
  ['Plans ', false, true],
  ['Being made', true, false],
  ['', false, false],
  ['   ', false, false],
])('a new folder called "%s"', async (name, isAccepted, isTaken) => {
  const flow = (
    <AddDirectoryFlow
      open
      onClose={() => {}}
      roomId="site"
      parentId={ROOT_DIRECTORY_ID}
      loaderId="new"
      loading={false}
    />
  );
  const { log } = await show(flow, [makeDirectory('Plans'), makeDirectory('Being made', { optimistic: true })]);
  await fireEvent.changeText(screen.getByLabelText('directoryActions.directoryTitle'), name);
  await fireEvent.press(screen.getByText('create'));
  // The whole list is compared, so a refused name must cause no action and an accepted one exactly
  // one.
  expect(log.filter(DirectoryActions.add.match).map(({ payload }) => payload.name)).toEqual(isAccepted ? [name] : []);
  expect(Boolean(screen.queryByText('directory.alreadyExists'))).toBe(isTaken);
});

test('a name that was given without network is kept until it can be used', async () => {
  const close = jest.fn();
  const place = { roomId: 'site', parentId: ROOT_DIRECTORY_ID, loaderId: 'new', loading: false };
  const { log, store } = await show(<AddDirectoryFlow open onClose={close} {...place} />, []);
  // Goes through the app's own reducer, and act lets the components that read the network state
  // render again before the next step.
  const setOnline = (isInternetReachable: boolean) =>
    act(() => store.dispatch(updateNetworkState({ isInternetReachable, networkType: 'non-cellular' })));
  await setOnline(false);
  await fireEvent.changeText(screen.getByLabelText('directoryActions.directoryTitle'), 'Walls');
  await fireEvent.press(screen.getByText('create'));
  // The sheet has to stay open with the text in it, since the name isn't typed again before the
  // second press.
  expect(close).not.toHaveBeenCalled();
  await setOnline(true);
  await fireEvent.press(screen.getByText('create'));
  // A single entry shows that the press without network left no action behind.
  expect(log.filter(DirectoryActions.add.match).map(({ payload }) => payload.name)).toEqual(['Walls']);
});

/**
 * Takes the folder from the store, so that a rename there reaches the open sheet as a new prop.
 * With a fixed folder the next test could not show anything.
 */
function RenamedPlans() {
  const directory = useSelector(DirectorySelectors.selectDirectory('Plans'));
  return directory && <RenameDirectorySheet open onClose={() => {}} directory={directory} />;
}

test('a new name is written on while a colleague gives the folder another one', async () => {
  const { log, store } = await show(<RenamedPlans />, [makeDirectory('Plans')]);
  // Changes the stored name directly, without the command that the sheet itself dispatches, and so
  // stands for a change from elsewhere.
  const renameElsewhere = (newName: string) =>
    act(() => store.dispatch(actions.DirectoryStateActions.rename({ directoryId: 'Plans', newName })));
  await renameElsewhere('Old plans');
  const field = screen.getByLabelText('directoryActions.directoryTitle');
  // As long as nothing has been typed, the field follows the stored name.
  expect(field.props.value).toBe('Old plans');
  await fireEvent.changeText(field, 'Walls');
  // Arrives after the typing, so it must not replace the draft: 'Walls' is what gets sent, not
  // 'Drawings'.
  await renameElsewhere('Drawings');
  await fireEvent.press(screen.getByText('validate'));
  expect(log.find(DirectoryActions.rename.match)?.payload.newDirectoryName).toBe('Walls');
});

test('a tap opens a file of the folder until one is selected by a long press', async () => {
  const files = [makeFile('one'), makeFile('two')];
  const onSelect = jest.fn();
  const { log, store } = await show(list([], { directoryId: 'Plans', files, onSelect }), []);
  const [first, second] = screen.getAllByLabelText('file-card');
  await fireEvent.press(first as never);
  // The folder's id goes along with the message's, and it comes from the list's own prop.
  expect(log.find(MiniMediaActions.openMiniMedia.match)?.payload).toMatchObject({
    messageId: 'one',
    directoryId: 'Plans',
  });
  await fireEvent(second as never, 'longPress');
  // The list reports the selection and leaves the storing to its caller. As the callback is a mock
  // here, the test has to put the selection into the store itself.
  expect(onSelect.mock.calls).toEqual([[['two'], true]]);
  // The source is left open because it is what the next steps differ in: a selection made in the
  // photo gallery must not switch this list to selecting, one made in a directory list must.
  const selected = { roomId: 'site', selectionType: 'notDefined', messageIds: ['two'], selectState: true } as const;
  await act(() =>
    store.dispatch(messageActions.toggleSelectMessages({ ...selected, selectionSource: 'photoGallery' })),
  );
  expect(screen.queryAllByRole('checkbox')).toEqual([]);
  await act(() =>
    store.dispatch(messageActions.toggleSelectMessages({ ...selected, selectionSource: 'directoryList' })),
  );
  // The same gesture that opened a file before now takes the selected one out, hence the false.
  await fireEvent.press(second as never);
  expect(onSelect.mock.lastCall).toEqual([['two'], false]);
});
