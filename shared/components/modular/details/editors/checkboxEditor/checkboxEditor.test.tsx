/*
 * Renders a form of nested sections and presses its checkboxes by label, to check which question
 * or refusal appears and what reaches `updateRecord`. The record and the role are passed in afresh
 * by each test, while the store and the `updateRecord` mock are shared, so the mock is cleared
 * before every test. Rerendering with other properties stands for a change that comes from a
 * colleague.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import type { UserPoolRole } from 'shared/core/domain/roles';
import { makeColumn, makeSection } from 'shared/core/domain/schema/testSchema';
import { makeFormStore, TestForm } from '../../testForm';

const checkbox = (key: string, isLockingSection = false) =>
  makeColumn(key, { type: 'checkbox', mode: 'completion', isLockingSection });

/** "outer" locks everything, "lock" and "other" their section and the one inside it. */
const rootSection = makeSection('root', [
  checkbox('outer', true),
  makeSection('middle', [
    checkbox('lock', true),
    checkbox('other', true),
    checkbox('plain'),
    makeSection('inside', [checkbox('inner', true), checkbox('deep')]),
  ]),
]);

/**
 * Keys that aren't named have no entry at all, which stands for unchecked.
 */
const checked = (...keys: string[]): ModularRecordProperties =>
  Object.fromEntries(keys.map((key) => [key, { columnType: 'checkbox', value: true }]));

const store = makeFormStore();
const updateRecord = jest.fn();
const draw = (recordProperties: ModularRecordProperties, userRole: UserPoolRole = 'administrator') => (
  <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
    <TestForm {...{ store, rootSection, recordProperties, updateRecord, userRole }} />
  </SafeAreaInsetsContext>
);
/**
 * Keeps one pair for each call, so `[['plain', true]]` also proves that nothing was written twice.
 */
const written = () => updateRecord.mock.calls.map(([{ column, value }]) => [column.key, value]);
const press = (label: string) => fireEvent.press(screen.getByLabelText(label));

beforeEach(() => updateRecord.mockClear());

const guard = 'modularRecords.checkboxGuard.inFolders';

// An `undefined` value marks a refusal, which has no answer to press. In the last row "inner" sits
// in "inside", but the outermost locked section is "middle": the keys differ, so even an
// administrator is refused.
describe.each<[UserPoolRole, string, string[], string, string, boolean | undefined]>([
  ['standard', 'plain', [], 'confirmTaskValidation', 'yes', true],
  ['standard', 'plain', ['plain'], 'confirmTaskUnvalidation', 'yes', false],
  ['standard', 'lock', [], `${guard}.lockSection`, 'modularRecords.lock', true],
  ['standard', 'outer', [], `${guard}.lockRootSection`, 'modularRecords.lock', true],
  ['administrator', 'lock', ['lock'], `${guard}.unlockSection`, 'modularRecords.unlock', false],
  ['owner', 'outer', ['outer', 'lock'], `${guard}.unlockRootSection`, 'modularRecords.unlock', false],
  // Who may not unlock hears that first, whatever else is in the way.
  ['standard', 'lock', ['outer', 'lock'], `${guard}.cantUnlockSectionNotAllowed`, '', undefined],
  ['standard', 'outer', ['outer'], `${guard}.cantUnlockRootSectionNotAllowed`, '', undefined],
  ['administrator', 'lock', ['outer', 'lock'], `${guard}.cantUnlockSectionParentLocked`, '', undefined],
  ['administrator', 'inner', ['lock', 'inner'], `${guard}.cantUnlockSectionParentLocked`, '', undefined],
])('for a member who is %s, a press on "%s" with %j checked', (role, key, keys, text, answer, value) => {
  test(value === undefined ? 'is refused' : `writes ${value} once it is confirmed`, async () => {
    await render(draw(checked(...keys), role));
    await press(key);
    // The text may go on after a space, as the lock questions do with their warning, but a longer
    // key that merely starts the same doesn't match.
    expect(screen.getByText(new RegExp(`^${text}(\\s|$)`))).toBeOnTheScreen();
    expect(updateRecord).not.toHaveBeenCalled();
    if (value === undefined) {
      expect(screen.queryByLabelText('cancel')).toBeNull();
      return;
    }
    // Looked up once, so that both presses go to the same button even if the first one closes the
    // question. The second must not write again.
    const confirm = screen.getByLabelText(answer);
    await fireEvent.press(confirm);
    await fireEvent.press(confirm);
    expect(written()).toEqual([[key, value]]);
  });
});

test('a lock reaches all that is inside its section, and only what locks can be pressed there', async () => {
  await render(draw(checked('lock', 'deep')));
  // "lock" closes "middle" with everything in it, but stays open itself, as it's the way to
  // unlock. "outer" lies outside that section.
  const canBePressed = Object.fromEntries(
    ['outer', 'lock', 'other', 'plain', 'inner', 'deep'].map((key) => [
      key,
      !screen.getByLabelText(key).props.accessibilityState?.disabled,
    ]),
  );
  expect(canBePressed).toEqual({ outer: true, lock: true, other: false, plain: false, inner: false, deep: false });
});

test.each([
  ['the box is checked', ['plain']],
  ['the section is locked', ['lock']],
])('a question ends when %s by a colleague meanwhile', async (_, keys) => {
  await render(draw({}));
  await press('plain');
  // Held from before the change, so that a late press can still be tried on it.
  const confirm = screen.getByLabelText('yes');
  await screen.rerender(draw(checked(...keys)));
  await act(async () => confirm.props.onClick?.({ nativeEvent: {} }));
  // Back to the record as it was when the question was asked: the late answer must not count even
  // now.
  await screen.rerender(draw({}));
  expect(updateRecord).not.toHaveBeenCalled();
});
