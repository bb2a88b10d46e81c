/*
 * Checks with real DOM events when a right click is taken from the browser, which anchor the
 * handler gets, and that stopping gives the click back.
 */
import { addContextMenuListener } from './anchors';

let mockIsNative = false;
// Jest lifts this call above the imports and lets it use outer variables only if their names start
// with `mock`. The value is read at each call, so a test can change it.
jest.mock('shared/core/runtime/isNative', () => ({ isNative: () => mockIsNative }));

const element = document.createElement('div');
const rightClick = (options: MouseEventInit = {}) => {
  // Without `cancelable`, `defaultPrevented` would stay false whatever the listener does.
  const event = new MouseEvent('contextmenu', { clientX: 30, clientY: 40, cancelable: true, ...options });
  element.dispatchEvent(event);
  return event;
};

test('a right click opens the menu at the pointer, and with a key held the menu of the browser', () => {
  const open = jest.fn();
  const stop = addContextMenuListener({ current: element }, open);
  expect(rightClick({ ctrlKey: true }).defaultPrevented).toBe(false);
  expect(open).not.toHaveBeenCalled();
  expect(rightClick().defaultPrevented).toBe(true);
  const [anchor] = open.mock.calls[0];
  expect(anchor.contextElement).toBe(element);
  expect(anchor.getBoundingClientRect()).toMatchObject({ left: 30, right: 30, top: 40, width: 0, height: 0 });
  stop?.();
  expect(rightClick().defaultPrevented).toBe(false);
});

test('a phone has no right clicks', () => {
  // Nothing sets this back, so tests of the browser's side belong before this one.
  mockIsNative = true;
  expect(addContextMenuListener({ current: element }, jest.fn())).toBeUndefined();
  expect(rightClick().defaultPrevented).toBe(false);
});
