/*
 * Checks that a single choice in the panel is submitted once, even when its item is tapped again
 * after `onClose` while `open` is still true. No parent reacts to `onClose` here, so the panel
 * stays on the screen as it would on a slow device.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { constants } from 'shared/core/domain/constants';
import { type SchemaColumn, SECTION_LOCK_INFO_FALLBACK } from 'shared/core/domain/schema';
import { makeColumn } from 'shared/core/domain/schema/testSchema';
import { ListEditorPanel } from './ListEditorPanel';

jest.mock('@shopify/flash-list', () => ({
  // Draws the first row only, and directly, which is enough for a list of one item.
  FlashList: ({ data: [item], renderItem }: { data: [object]; renderItem: (row: object) => ReactNode }) =>
    renderItem({ item }),
}));

test('a second tap takes no choice back, also where a busy phone still shows the list that has closed', async () => {
  // Has to come before the tap, which starts the timeout that calls `onClose`.
  jest.useFakeTimers();
  const setValue = jest.fn();
  const onClose = jest.fn();
  const tap = () => fireEvent.press(screen.getByText('Done'));
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ListEditorPanel
        column={makeColumn('state', { type: 'selectSingle', options: {} }) as SchemaColumn<'selectSingle'>}
        value={[]}
        items={[{ identifier: 'done', label: 'Done', value: {} }]}
        label="State"
        placeholder=""
        disabled={false}
        sectionLockInfo={SECTION_LOCK_INFO_FALLBACK}
        testID="form"
        setValue={setValue}
        open
        onClose={onClose}
      />
    </SafeAreaInsetsContext>,
  );
  await tap();
  jest.advanceTimersByTime(constants.CONFIRMATION_TIME);
  expect(onClose).toHaveBeenCalledTimes(1);
  await tap();
  // A second tap that counted would show up as another call.
  expect(setValue.mock.calls).toEqual([[['done']]]);
  jest.useRealTimers();
});
