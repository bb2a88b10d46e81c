/*
 * Sends a mouse's pointer events through the page to check that a claimed drag swallows its own
 * click but not the next.
 */
import { touchClaims } from './touchClaims.web';

const point = (type: string) =>
  document.body.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { pointerType: 'mouse' }));
const passTimers = () => new Promise((resolve) => setTimeout(resolve, 5));

test('a drag claimed before the browser gets to its timers still presses nothing, and the next press counts', async () => {
  const press = jest.fn();
  document.body.addEventListener('click', press);

  point('pointerdown');
  touchClaims.claim();
  // A timer set as the mouse went down would run here, after the claim, and let the click through.
  await passTimers();
  point('pointerup');
  document.body.click();
  expect(press).not.toHaveBeenCalled();

  await passTimers();
  point('pointerdown');
  point('pointerup');
  document.body.click();
  expect(press).toHaveBeenCalledTimes(1);
});
