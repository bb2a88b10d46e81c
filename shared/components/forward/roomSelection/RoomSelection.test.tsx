/*
 * Checks what RoomSelection hands to handleSubmit after a series of taps, in single and in
 * multiple mode. The data hooks, the room card and the filter button are replaced, so that three
 * fixed rooms are on offer, while the selection logic and the list around it stay real. Each case
 * renders the component anew, taps rooms by their titles, confirms, and compares the arguments.
 */
import { configureStore } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, Fragment, type ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { RoomSelection } from './RoomSelection';

/**
 * The ids are the titles in lower case, so a tap on 'Yard' chooses 'yard'. Jest lifts the
 * jest.mock calls above this line, and lets their factories refer to outside variables only if the
 * names begin with "mock".
 */
const mockRoomCards = ['Yard', 'Quay', 'Tower'].map((title) => ({ roomId: title.toLowerCase(), title }));
type Rows = { data: { identifier: string }[]; renderItem: (row: { item: unknown }) => ReactNode };
const mockRows = ({ data, renderItem }: Rows) =>
  data.map((item) => <Fragment key={item.identifier}>{renderItem({ item })}</Fragment>);
// The arrow function around mockRows puts off reading it until something renders, when the
// constant has its value. It draws all rows, so none is missing for lack of a measured layout.
jest.mock('@shopify/flash-list', () => ({ FlashList: (props: never) => mockRows(props) }));
jest.mock('./useSelectableRooms', () => ({ useSelectableRooms: () => ({ roomCards: mockRoomCards }) }));
jest.mock('./usePickerFilters', () => ({ usePickerFilters: () => ({}) }));
jest.mock('./SimpleRoomCard', () => ({ SimpleRoomCard: () => null }));
jest.mock('shared/components/roomFilters', () => ({ RoomFiltersButton: () => null }));

type Choice = Pick<ComponentProps<typeof RoomSelection>, 'isSingleSelection' | 'minSelection' | 'defaultSelection'>;

// In the first case the second tap on Quay doesn't clear it, because minSelection is 1. In the
// second, Yard and Quay are chosen at the start: Tower is added and Yard removed, while the
// unchanged Quay appears in neither list.
test.each<[string, Choice, string[], unknown[]]>([
  [
    'the one room that was tapped last',
    { isSingleSelection: true, minSelection: 1 },
    ['Yard', 'Quay', 'Quay'],
    ['quay'],
  ],
  ['how several rooms have changed', { defaultSelection: ['yard', 'quay'] }, ['Tower', 'Yard'], [['tower'], ['yard']]],
  ['that none of several is left', { defaultSelection: ['yard'] }, ['Yard'], [[], ['yard']]],
  ['nothing before one is chosen', { isSingleSelection: true }, [], []],
])('the choice tells %s', async (_, choice, taps, expected) => {
  const handleSubmit = jest.fn();
  await render(
    <Provider store={configureStore({ reducer: () => ({}) })}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <RoomSelection
          headerTitle="Send on ..."
          onClose={() => {}}
          {...(choice as object)}
          handleSubmit={handleSubmit}
        />
      </SafeAreaInsetsContext>
    </Provider>,
  );
  for (const title of taps) await fireEvent.press(screen.getByLabelText(new RegExp(title)));
  await fireEvent.press(screen.getByText('validate'));
  // Flattening removes the level of the calls and leaves the arguments: one call with 'quay' gives
  // ['quay'], one with two lists gives both lists, and no call at all gives [].
  expect(handleSubmit.mock.calls.flat()).toEqual(expected);
});
