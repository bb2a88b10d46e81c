/*
 * Runs the hooks that feed the editors of a record against a form store and small schemas: the
 * display requirements with their loading of users, the locks of the columns, and the schema for a
 * new room. Each test renders one hook and reads its result, so no editor is drawn. Only the first
 * needs the provider around it; the other two work from their arguments alone.
 */
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { act } from 'react';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { makeColumn, makeFolderSchema, makeSection } from 'shared/core/domain/schema/testSchema';
import { UserActions, UserStateActions } from 'shared/core/modules/user';
import { useMeshContext } from 'shared/uiKit/hooks';
import { FormFrame, makeFormStore, makeMember } from '../testForm';
import { ModularDisplayRequirementsContext, useDefaultModularColumnContext, useRoomTableSchemaForCreation } from '.';

test('an unknown user is asked for, and there once they have arrived', async () => {
  // Missing users are asked for after the drawing, not during it. Fake timers hold that moment
  // back, so that the test can look before and after it.
  jest.useFakeTimers();
  const store = makeFormStore();
  const dispatch = jest.spyOn(store, 'dispatch');
  const wrapper = ({ children }: { children: ReactNode }) => <FormFrame store={store}>{children}</FormFrame>;
  const { result } = await renderHook(() => useMeshContext(ModularDisplayRequirementsContext), { wrapper });
  expect(result.current).toMatchObject({ poolId: 'pool', currentUserId: 'ada', currencyCode: 'EUR' });

  expect(Object.keys(result.current.getOrLoadUsers(['bob', 'eve']))).toEqual(['bob']);
  expect(dispatch).not.toHaveBeenCalled();
  jest.runAllTimers();
  expect(dispatch.mock.calls).toEqual([[UserActions.loadUser('eve')]]);

  // The users in the store are now others, so the hook hands out a new function that finds both.
  await act(async () => void store.dispatch(UserStateActions.addUnknownUsers({ eve: makeMember('Eve') })));
  expect(Object.keys(result.current.getOrLoadUsers(['bob', 'eve']))).toEqual(['bob', 'eve']);
  jest.useRealTimers();
});

test('a lock reaches the sections within, and never what nobody may write anyway', async () => {
  const rootSection = makeSection('root', [
    makeColumn('outside'),
    makeColumn('number', { type: 'automatedAutoIncrement', prefix: '' }),
    makeSection('outer', [
      makeColumn('lock', { type: 'checkbox', mode: 'completion', isLockingSection: true }),
      makeSection('inner', [makeColumn('inside')]),
    ]),
  ]);
  const columns = ZSchemaUtils.orderedColumns(rootSection);
  const lookup = ZSchemaUtils.computeSchemaLockLookup(rootSection, 'administrator');
  const { result } = await renderHook(() => useDefaultModularColumnContext(lookup, columns));
  // Gives the keys of the writable columns in the order of the schema, with the checkbox of the
  // outer section set to the value.
  const listEditable = (value: boolean) =>
    columns
      .map(({ key }) => key)
      .filter((key) => result.current.columns[key]?.editable?.({ lock: { columnType: 'checkbox', value } }, 'record'));
  // The number is automated and therefore missing in both lists. Once the checkbox is set, it
  // drops out itself, and so does the column of the inner section, which has no lock of its own.
  expect(listEditable(false)).toEqual(['outside', 'lock', 'inside']);
  expect(listEditable(true)).toEqual(['outside']);
  expect(
    result.current.getSectionLockInfoFromSectionKey?.('inner', { lock: { columnType: 'checkbox', value: true } }),
  ).toMatchObject({ isLocked: true, highestLockedSectionKey: 'outer', isCurrentUserAuthorizedToUnlock: true });
});

test('for a new room only what can be filled in is asked', async () => {
  const schema = makeFolderSchema([
    makeColumn('title'),
    makeColumn('status', { type: 'selectSingle', options: {} }),
    makeColumn('at', { type: 'automatedCreatedAt' }),
    makeSection('empty', []),
  ]);
  const { result } = await renderHook(() => useRoomTableSchemaForCreation(schema));
  // The choice has no options and the date is automated, so both go. A section stays even when it
  // holds nothing, as only columns are tested.
  expect(Object.keys(result.current.rootSection.elements)).toEqual(['title', 'empty']);
});
