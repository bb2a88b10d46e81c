/*
 * Checks that monitoring is told of a start and a stop in step with `open`. Both spies write to
 * one array, so the order between them is checked too.
 */
import { render } from '@testing-library/react-native';
import { DatadogService } from 'shared/core/runtime/monitoring';
import { SlidePanel } from './SlidePanel';

test('monitoring sees a panel as a view for as long as it is open', async () => {
  const seen: unknown[] = [];
  // The mocks are async because the panel calls `catch` on what these methods return.
  jest.spyOn(DatadogService, 'startView').mockImplementation(async (view) => void seen.push(['start', view]));
  jest.spyOn(DatadogService, 'stopView').mockImplementation(async (view) => void seen.push(['stop', view]));
  const view = { name: 'RoomMembers', key: 'room-members' };
  const { rerender, unmount } = await render(<SlidePanel name="RoomMembers" />);
  await rerender(<SlidePanel name="RoomMembers" open />);
  // A new title renders again but must not start a second view.
  await rerender(<SlidePanel name="RoomMembers" open title="Members" />);
  expect(seen).toEqual([['start', view]]);
  await rerender(<SlidePanel name="RoomMembers" />);
  await rerender(<SlidePanel name="RoomMembers" open />);
  // Unmounting an open panel has to stop its view as well.
  await unmount();
  expect(seen.slice(1)).toEqual([
    ['stop', view],
    ['start', view],
    ['stop', view],
  ]);
});
