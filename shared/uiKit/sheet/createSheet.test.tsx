/*
 * Tests how a created sheet opens, closes and layers its props, with a fake host and body that
 * store the props they were last given. The tests then play the host's part by calling its
 * `onClose` and `onClosed` themselves. Sheets held by their owner are drawn through `use`; orphans
 * need a portal provider and host around them.
 */
import { act, render } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { type GestureResponderEvent, Text } from 'react-native';
import { PortalHost, PortalProvider } from '../portal';
import { createSheet, type SheetControls } from './createSheet';
import type { SheetHostProps } from './types';

type RoomProps = { roomId: string; note?: string };
const pressEvent = { nativeEvent: {} } as GestureResponderEvent;

/** What the host and the body were last given. */
let host: SheetHostProps;
let body: RoomProps & SheetControls;
/**
 * This host drops its children as soon as `open` is false and has no animation, so `onClosed`
 * comes only when a test calls it.
 */
const RoomSheet = createSheet<RoomProps>({
  Host: (props) => {
    host = props;
    return props.open ? props.children : null;
  },
  Body: (props) => {
    body = props;
    return <Text>{`${props.roomId} ${props.note}`}</Text>;
  },
});

const Owner = ({ draw }: { draw: () => ReactNode }) => draw();

/**
 * `Sheet.use` is a hook and must run while `Owner` renders. Each render copies its result into the
 * same `sheet` object, so after an `act` the tests read the current `isOpen` and functions from
 * it.
 */
async function use(Sheet: typeof RoomSheet, props: Partial<RoomProps & SheetControls> & { roomId: string }) {
  const sheet = {} as ReturnType<typeof Sheet.use<typeof props>>;
  const { queryByText } = await render(<Owner draw={() => Object.assign(sheet, Sheet.use(props)).element} />);
  return { sheet, queryByText, open: (given?: object) => act(async () => sheet.open(given)) };
}

// A press event leaves the last props in place, so 'b x' shows again. `{ roomId: undefined }` does
// replace them, but its absent value is skipped: the first 'a' comes through and the note is gone.
test('a sheet shows what it was opened with, until it is opened without', async () => {
  const { sheet, queryByText, open } = await use(RoomSheet, { roomId: 'a' });
  expect(queryByText(/a/)).toBeNull();
  await open({ roomId: 'b', note: 'x' });
  expect(queryByText('b x')).not.toBeNull();
  await act(async () => host.onClose());
  expect(sheet.isOpen).toBe(false);
  await open(pressEvent);
  expect(queryByText('b x')).not.toBeNull();
  await act(async () => sheet.close());
  await open({ roomId: undefined });
  expect(queryByText('a undefined')).not.toBeNull();
});

// The refusal belongs to the sheet, not to one opening: a close that insists passes it by without
// lifting it, so the body has to lift it after the second opening.
test('a body may refuse to be closed, but not a close that insists', async () => {
  const { sheet, open } = await use(RoomSheet, { roomId: 'a' });
  await open();
  body.setPreventClose?.(true);
  await act(async () => host.onClose());
  expect(sheet.isOpen).toBe(true);
  await act(async () => sheet.close({ bypassPreventClose: true }));
  expect(sheet.isOpen).toBe(false);
  await open();
  body.setPreventClose?.(false);
  await act(async () => host.onClose());
  expect(sheet.isOpen).toBe(false);
});

// The second `withDefaults` replaces the whole set, so `placement` is gone. An undefined `size`
// doesn't hide the default, while one given to `open` wins over it.
test('defaults reach the host alone, and the later ones replace the earlier', async () => {
  const Small = RoomSheet.withDefaults({ size: 'SMALL', placement: 'left-start' }).withDefaults({ size: 'LARGE' });
  const { open } = await use(Small, { roomId: 'a', size: undefined });
  await open();
  expect([host.size, host.placement, body.size]).toEqual(['LARGE', undefined, undefined]);
  await open({ size: 'MEDIUM' });
  expect(host.size).toBe('MEDIUM');
});

/**
 * Holds the latest `open` outside the tree, so that a test can call it from there.
 */
let openOrphan = () => {};
function Opener() {
  openOrphan = RoomSheet.useOrphan({ roomId: 'a' }).open;
  return null;
}

// Both openings share one portal key, but the second raises the count to 2. The `onClosed` kept
// from the first still carries 1, so it removes nothing.
test('an orphan opened while the last one leaves stays when that has gone', async () => {
  const { queryByText } = await render(
    <PortalProvider>
      <Opener />
      <PortalHost />
    </PortalProvider>,
  );
  await act(async () => openOrphan());
  await act(async () => host.onClose());
  const leaving = host;
  await act(async () => openOrphan());
  await act(async () => leaving.onClosed?.());
  expect(queryByText(/a/)).not.toBeNull();
});

test('an orphan outlives who opened it, and goes once it has closed', async () => {
  const draw = (hasOpener: boolean) => (
    <PortalProvider>
      {hasOpener && <Opener />}
      <PortalHost />
    </PortalProvider>
  );
  const { rerender, queryByText } = await render(draw(true));
  await act(async () => openOrphan());
  await rerender(draw(false));
  expect(queryByText(/a/)).not.toBeNull();
  await act(async () => host.onClose());
  expect(host.open).toBe(false);
  const last = host;
  await act(async () => host.onClosed?.());
  await rerender(draw(false));
  // A removed orphan no longer renders its host, so another render leaves the stored props the
  // very same object.
  expect(host).toBe(last);
});
