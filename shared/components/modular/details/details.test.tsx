/*
 * Checks what happens to a value between the typing and the record: when it is written, when it is
 * held back, and who wins if a colleague writes meanwhile. A test form is drawn with record
 * properties, and drawing it again with others plays the part of the back end. Writes end in a
 * mocked function, while unfinished answers are kept as drafts in the store. That store is shared
 * by the whole file, so a draft that one test leaves behind can be met by the next.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { LONGEST_TEXTS } from 'shared/core/backend/raw/texts';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import type { ColumnDefinition } from 'shared/core/domain/schema';
import { makeColumn, makeSection } from 'shared/core/domain/schema/testSchema';
import { DraftStateActions } from 'shared/core/modules/draft';
import { ModularFolderOfflineFeature } from 'shared/core/modules/modularFolder';
import type { DateTimePickerProps } from 'shared/uiKit';
import { EditorsUtils } from './editors';
import { makeFormStore, TestForm } from './testForm';

/**
 * Jest moves the mock of the module above the other code and lets its factory use outer variables
 * only if their names begin with "mock". The arrow function around it puts off the access until a
 * picker is drawn.
 */
const mockPicker = jest.fn<null, [Pick<DateTimePickerProps, 'date' | 'onChange'>]>(() => null);
jest.mock('./editors/dateEditor/DateTimePicker', () => ({
  DateTimePicker: (props: DateTimePickerProps) => mockPicker(props),
}));

const lock = makeColumn('lock', { type: 'checkbox', mode: 'completion', isLockingSection: true });
const text = makeColumn('text', { type: 'longText' });
const size = makeColumn('size', { type: 'number', symbol: 'mm' });
const rootSection = makeSection('root', [makeColumn('title'), lock, text, size]);

const store = makeFormStore();
const updateRecord = jest.fn();
const keepLostValue = jest.fn();
/**
 * Drawing again with other properties changes what the record holds without touching the field, as
 * an update from outside does.
 */
const draw = (recordProperties: ModularRecordProperties, section = rootSection) => (
  <TestForm store={store} rootSection={section} {...{ recordProperties, updateRecord, keepLostValue }} />
);
/**
 * Reduces the calls to pairs of column key and value, in the order of writing.
 */
const written = () => updateRecord.mock.calls.map(([{ column, value }]) => [column.key, value]);

const stored: ModularRecordProperties = {
  text: { columnType: 'longText', value: 'old' },
  size: { columnType: 'number', value: 5 },
};
/**
 * Differs from the stored values in both columns, so that each test can tell whose value is on the
 * screen.
 */
const colleagues: ModularRecordProperties = {
  text: { columnType: 'longText', value: "a colleague's" },
  size: { columnType: 'number', value: 7 },
};
/**
 * The checkbox lies directly in the root section, so setting it locks the text and the size, too.
 */
const locked: ModularRecordProperties = { ...stored, lock: { columnType: 'checkbox', value: true } };

/** Texts stand in their fields as pieces, so that the addresses in them can be pressed. */
const isShown = (text: string) => Boolean(screen.queryByText(text) ?? screen.queryByDisplayValue(text));

// Forgets the calls but keeps the implementations, so the mocked picker still draws nothing. The
// store isn't reset by it.
beforeEach(() => jest.clearAllMocks());

// Each row has the column, what is typed, what is to be stored, and how the stored and the
// colleague's value look. A comma counts as the decimal sign: "12,5" becomes 12.5. Numbers are
// shown with a narrow no-break space before their unit.
describe.each([
  ['text', 'new', 'new', 'old', "a colleague's"],
  ['size', '12,5', 12.5, '5\u202fmm', '7\u202fmm'],
])('somebody in the field for the %s', (name, typed, value, storedText, colleaguesText) => {
  // Searched anew at each use, since drawing again may replace the element.
  const field = () => screen.getByLabelText(name);
  // Leaves the cursor in the field. Nothing has been written at this point, so a test decides
  // itself how the typing ends.
  const write = async () => {
    await render(draw(stored));
    await fireEvent(field(), 'focus');
    await fireEvent.changeText(field(), typed);
  };

  test('keeps what they type, whatever a colleague writes, and stores it when they leave', async () => {
    await write();
    await screen.rerender(draw(colleagues));
    expect(updateRecord).not.toHaveBeenCalled();
    await fireEvent(field(), 'blur');
    expect(written()).toEqual([[name, value]]);
  });

  test("who only looks leaves a colleague's value alone", async () => {
    await render(draw(stored));
    await fireEvent(field(), 'focus');
    await fireEvent(field(), 'blur');
    // The cursor is in the field for the second time when the colleague's value comes. Having been
    // there before must not count as having typed.
    await fireEvent(field(), 'focus');
    await screen.rerender(draw(colleagues));
    await fireEvent(field(), 'blur');
    expect(updateRecord).not.toHaveBeenCalled();
    expect(isShown(colleaguesText)).toBe(true);
  });

  test('may leave the screen without leaving the field', async () => {
    await write();
    // There is no blur before it, so the write has to come from the unmounting.
    await screen.unmount();
    expect(written()).toEqual([[name, value]]);
  });

  test('may put the phone away: it is written once, and never over what a colleague writes later', async () => {
    const listen = jest.spyOn(AppState, 'addEventListener');
    await write();
    // Calls the listener that was registered last as the system would when the app goes to the
    // background.
    await act(async () => listen.mock.calls.at(-1)?.[1]('background'));
    expect(written()).toEqual([[name, value]]);
    await screen.rerender(draw(colleagues));
    // The typed value was already handed over, so leaving the field has nothing more to write and
    // the newer value stays.
    await fireEvent(field(), 'blur');
    expect(written()).toEqual([[name, value]]);
    expect(isShown(colleaguesText)).toBe(true);
  });

  test('may stay there with what has reached the record, which the next start keeps from the newer value', async () => {
    await write();
    // The record now holds exactly what was typed, with the cursor still in the field. The draft
    // has done its work and is dropped.
    await screen.rerender(draw({ ...stored, [name]: { ...stored[name], value } as ModularRecordProperties[string] }));
    const countKept = () => Object.keys(store.getState().draft.answers?.ada ?? {}).length;
    await waitFor(() => expect(countKept()).toBe(0));
    await screen.rerender(draw(colleagues));
    expect(countKept()).toBe(0);
  });

  /** The app ends with the cursor in the field, before anything is written. */
  const endAmid = async () => {
    await write();
    // Taken before the unmounting, which writes the value as a regular exit would. Forgetting that
    // write and putting the drafts back gives the state of an app that ended too early.
    const { draft } = store.getState();
    await screen.unmount();
    updateRecord.mockClear();
    for (const [id, answer] of Object.entries(draft.answers?.ada ?? {}))
      store.dispatch(DraftStateActions.keepAnswer({ userId: 'ada', id, answer }));
  };

  test('goes on after the app has ended, unless a colleague has written there since', async () => {
    await endAmid();
    // The draft was begun over another value than the record has now, so it is neither shown nor
    // written. It isn't thrown away either: over the old value it is taken up again below.
    await render(draw(colleagues));
    await screen.unmount();
    expect(updateRecord).not.toHaveBeenCalled();
    await render(draw(stored));
    expect(isShown(storedText)).toBe(false);
    await screen.unmount();
    expect(written()).toEqual([[name, value]]);
  });

  test("goes on only until a colleague's newer value has come from the back end", async () => {
    await endAmid();
    await render(draw(stored));
    expect(isShown(storedText)).toBe(false);
    // Here the form stays mounted with the draft on the screen, and the newer value still takes
    // its place.
    await screen.rerender(draw(colleagues));
    expect(isShown(colleaguesText)).toBe(true);
    await screen.unmount();
    expect(updateRecord).not.toHaveBeenCalled();
  });

  test('finds it again until the edit of the record is stored', async () => {
    await write();
    let endWriting = () => {};
    const writing = new Promise<void>((resolve) => {
      endWriting = resolve;
    });
    // Keeps the queue of offline tasks busy until the promise is resolved, so the edit counts as
    // not stored yet and its draft has to remain.
    void ModularFolderOfflineFeature.taskManager.taskStore.queue.queue(() => writing);
    await screen.unmount();
    const countKept = () => Object.keys(store.getState().draft.answers?.ada ?? {}).length;
    expect(countKept()).toBe(1);
    endWriting();
    await waitFor(() => expect(countKept()).toBe(0));
  });

  test("who takes back what they typed leaves a colleague's value alone", async () => {
    await write();
    // Typing the stored value again leaves no change. For the number it is enough that "5" means
    // the stored 5, though the field shows it with its unit.
    await fireEvent.changeText(field(), name === 'text' ? 'old' : '5');
    await screen.rerender(draw(colleagues));
    await fireEvent(field(), 'blur');
    expect(updateRecord).not.toHaveBeenCalled();
    expect(isShown(colleaguesText)).toBe(true);
  });

  test('hands over what the lock of the section has caught them typing when they leave before its end', async () => {
    await write();
    await screen.rerender(draw(locked));
    await fireEvent(field(), 'blur');
    // The section is still locked here. Leaving the field wrote nothing, but with the form gone
    // there is no later chance, so the value is handed over once.
    await screen.unmount();
    expect(written()).toEqual([[name, value]]);
  });

  test('writes nothing into a section that is locked meanwhile, and has the text back when it opens', async () => {
    await write();
    await screen.rerender(draw(locked));
    expect(isShown(storedText)).toBe(true);
    expect(field()).toBeDisabled();
    // Under the lock a blur writes nothing, yet the typed text is remembered. It is written by the
    // blur after the section has opened.
    await fireEvent(field(), 'blur');
    expect(updateRecord).not.toHaveBeenCalled();
    await screen.rerender(draw(stored));
    await fireEvent(field(), 'blur');
    expect(written()).toEqual([[name, value]]);
  });
});

test('a tap selects the name that the app has given to a record, and never what somebody has typed in its place', async () => {
  const recordProperties: ModularRecordProperties = { title: { columnType: 'shortText', value: 'Defects #1' } };
  await render(<TestForm {...{ store, rootSection, recordProperties, updateRecord }} schemaName="Defects" />);
  const title = screen.getByLabelText('title');
  // "Defects #1" is the name of the schema with a number, so it counts as given by the app.
  // "Crack" doesn't fit that pattern, and a tap then only places the cursor.
  expect(title).toHaveProp('selectTextOnFocus', true);
  await fireEvent.changeText(title, 'Crack');
  expect(title).toHaveProp('selectTextOnFocus', false);
});

test('what is typed belongs to its record, also when another one takes the place on the screen', async () => {
  const updateOther = jest.fn();
  const other = { store, rootSection, recordProperties: colleagues, updateRecord: updateOther };
  await render(draw(stored));
  await fireEvent.changeText(screen.getByLabelText('text'), 'new');
  await screen.rerender(<TestForm {...other} id="other" />);
  expect(isShown("a colleague's")).toBe(true);
  await screen.unmount();
  // By now the form has the other record and the other function. The text still goes out under the
  // id and through the function that it was typed with.
  expect(updateRecord.mock.calls).toEqual([[expect.objectContaining({ id: 'record', value: 'new' })]]);
  expect(updateOther).not.toHaveBeenCalled();
});

test('a field that was locked under the cursor shows what has been written since', async () => {
  await render(draw(stored));
  await fireEvent(screen.getByLabelText('size'), 'focus');
  await screen.rerender(draw(locked));
  // These properties have no checkbox value, so the section is open again. Nothing was typed, and
  // the field must not hold on to the 5 from before the lock.
  await screen.rerender(draw(colleagues));
  expect(isShown('7\u202fmm')).toBe(true);
});

test('a field takes no more than the back end, which would refuse the whole text', async () => {
  await render(draw(stored));
  // One character more than allowed, and a different one, so that the result shows that the end
  // was cut off.
  await fireEvent.changeText(screen.getByLabelText('title'), `${'a'.repeat(LONGEST_TEXTS.shortText)}b`);
  await fireEvent(screen.getByLabelText('title'), 'blur');
  expect(written()).toEqual([['title', 'a'.repeat(LONGEST_TEXTS.shortText)]]);
});

test('a day is kept as its noon, which is on the same day wherever it is read', async () => {
  // Half an hour before midnight on the 5th of January, as months count from 0. The picker's own
  // date is handed back unchanged, and what is written is 12:00 of the same day.
  jest.useFakeTimers({ now: new Date(2027, 0, 5, 23, 30) });
  await render(draw({}, makeSection('root', [makeColumn('day', { type: 'date' })])));
  mockPicker.mock.lastCall?.[0].onChange(mockPicker.mock.lastCall[0].date);
  await act(async () => jest.advanceTimersByTime(1));
  expect(written()).toEqual([['day', new Date(2027, 0, 5, 12)]]);
  jest.useRealTimers();
});

test('a cleared number is stored as none, and a text that is no number as well', async () => {
  await render(draw(stored));
  await fireEvent(screen.getByLabelText('size'), 'focus');
  await fireEvent.changeText(screen.getByLabelText('size'), 'abc');
  await fireEvent(screen.getByLabelText('size'), 'blur');
  // Undefined takes the place of the stored 5; the text itself never reaches the record.
  expect(written()).toEqual([['size', undefined]]);
});

test('only the column that has changed is drawn again, also when all values have come anew', async () => {
  // Gives equal values in new objects, so a comparison by identity would draw every column again.
  const sameAgain = () => structuredClone(stored);
  await render(draw(sameAgain()));
  // Stands for the drawing of a column: each call names the type whose editor is looked up.
  const getEditor = jest.spyOn(EditorsUtils, 'getEditor');
  await screen.rerender(draw(sameAgain()));
  expect(getEditor).not.toHaveBeenCalled();
  await screen.rerender(draw({ ...sameAgain(), size: { columnType: 'number', value: 6 } }));
  expect(getEditor.mock.calls).toEqual([['number']]);
  getEditor.mockClear();
  // Checkboxes name the record when they ask whether to lock it.
  await screen.rerender(draw({ ...stored, title: { columnType: 'shortText', value: 'Visit' } }));
  // The number is among them because the size goes back from 6 to 5 in the same step. The long
  // text hasn't changed and is missing.
  expect(getEditor.mock.calls.flat().sort()).toEqual(['checkbox', 'number', 'shortText']);
});

describe('a schema that changes under somebody who is writing', () => {
  const changeTo = (definition?: ColumnDefinition) =>
    makeSection('root', [size, ...(definition ? [makeColumn('text', definition)] : [])]);

  test.each<[string, ColumnDefinition | undefined, number]>([
    ['another kind of text takes over what was typed', { type: 'longText' }, 1],
    ['a number takes no text', { type: 'number' }, 0],
    ['a column that is gone takes nothing', undefined, 0],
  ])('%s', async (_, definition, times) => {
    // Keeps the expected message out of the output and lets the test check below that only the
    // missing column causes it.
    const logged = jest.spyOn(console, 'error').mockImplementation(() => {});
    await render(draw(stored));
    await fireEvent.changeText(screen.getByLabelText('text'), 'new');
    await screen.rerender(draw(stored, changeTo(definition)));
    await screen.unmount();
    expect(updateRecord).toHaveBeenCalledTimes(times);
    // What the record takes no more is kept elsewhere.
    const lost = keepLostValue.mock.calls.map(([{ column, value }]) => [column.key, column.type, value]);
    // The lost value comes with the column as it was during the typing, so its type is still the
    // long text, even where the new column is a number.
    expect(lost).toEqual(times === 0 ? [['text', 'longText', 'new']] : []);
    expect(logged.mock.calls).toEqual(definition ? [] : [['Column with key text does not exist']]);
    logged.mockRestore();
  });
});

test('a value from when the column was of another kind shows as none, and stays until somebody writes', async () => {
  await render(draw({ size: { columnType: 'shortText', value: 'M' } }));
  const field = screen.getByLabelText('size');
  // The "M" isn't shown in the number field, and visiting the field must not replace it with an
  // empty value.
  expect(field.props.value).toBe('');
  await fireEvent(field, 'focus');
  await fireEvent(field, 'blur');
  expect(updateRecord).not.toHaveBeenCalled();
});
