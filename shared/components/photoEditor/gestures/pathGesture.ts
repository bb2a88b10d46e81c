import { device } from 'platform/device';
import { type ComposedGesture, Gesture, type GestureStateManager } from 'react-native-gesture-handler';
import { scheduleOnUI } from 'react-native-worklets';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';
import type { Point } from '../engine';
import type { Capture, GestureContext } from '../machinery';
import { type Delta, DeltaState } from './deltaState';

/** In pixels. On Android a finger that means to stay where it is wanders more. */
const [TAP_DISTANCE, PAN_DISTANCE] = device.operatingSystem === 'android' ? [20, 21] : [0, 1];

/** In pixels: how far a finger wanders, in a glove above all, that means to press. A phone tells of every bit of it. */
const WANDERING = 8;

/** In milliseconds: no timer can wait longer. A tap may take its time. */
const ANY_DURATION = 2 ** 31 - 1;

type Handler = (event: Point) => void;
type EndHandler = (event: Point, success: boolean) => void;

/** A phone keeps the states of gestures on the UI thread, a browser has only this one. */
function request(manager: GestureStateManager, change: 'activate' | 'fail'): void {
  if (device.isBrowser) manager[change]();
  else scheduleOnUI(manager[change]);
}

/**
 * What a touch on the canvas means. A tap selects the element that it hits first, or else selects nothing. A drag moves
 * the selected element, if it begins there, and otherwise draws. Captures decide by themselves whether they are selected.
 */
export function createPathGesture(
  captures: { readonly current: readonly Capture[] },
  callbackContext: { readonly current: GestureContext },
  onStart: Handler,
  onActive: Handler,
  onEnd: EndHandler,
  onTapEnd: EndHandler,
  log = false,
): ComposedGesture {
  const infos: { clicked?: Capture; moved?: Capture } = {};
  const delta = new DeltaState();
  const press = new DeltaState();
  const isWandering = ({ dx, dy }: Delta) => Math.hypot(dx, dy) <= WANDERING;
  const find = (touch: Point) => captures.current.find(({ hitbox }) => hitbox.check(touch));
  const fail = (manager: GestureStateManager, key: keyof typeof infos, reason: string) => {
    if (log) console.log('FAIL', key, infos[key]?.hitbox.name, reason);
    request(manager, 'fail');
  };

  const selectTap = Gesture.Tap()
    .maxDistance(TAP_DISTANCE)
    .maxDuration(ANY_DURATION)
    .runOnJS(true)
    .onTouchesDown(({ changedTouches: [touch] }, manager) => {
      infos.clicked = touch && find(touch);
      if (!touch || !infos.clicked) return fail(manager, 'clicked', touch ? 'hitbox miss' : 'no touch found');
      press.update(touch.absoluteX, touch.absoluteY);
    })
    .onTouchesMove(({ allTouches: [touch] }, manager) => {
      if (touch && isWandering(press.compute(touch.absoluteX, touch.absoluteY))) return;
      fail(manager, 'clicked', 'moved during click');
    })
    .onEnd((event, success) => {
      const { clicked } = infos;
      infos.clicked = undefined;
      if (clicked && success) clicked.callbacks.current.singlePress?.(callbackContext.current);
      // A phone may end the tap before it hears that it has hit nothing.
      if (!clicked) onTapEnd(event, success);
    });

  const deselectTap = Gesture.Tap().maxDistance(TAP_DISTANCE).maxDuration(ANY_DURATION).runOnJS(true).onEnd(onTapEnd);

  const move = (dx: number, dy: number) =>
    infos.moved?.callbacks.current.move?.(callbackContext.current, dx, dy) ?? false;

  let isMoving = false;
  const movePan = Gesture.Pan()
    // It becomes active once its element agrees, and never by itself.
    .manualActivation(true)
    .maxPointers(1)
    .runOnJS(true)
    .onTouchesDown(({ changedTouches: [touch] }, manager) => {
      infos.moved = touch && find(touch);
      if (!touch || !infos.moved) return fail(manager, 'moved', touch ? 'hitbox miss' : 'no touch found');
      if (!move(0, 0)) return fail(manager, 'moved', 'user cancelled');
      delta.update(touch.absoluteX, touch.absoluteY);
      isMoving = false;
    })
    .onTouchesMove(({ allTouches: [touch], numberOfTouches }, manager) => {
      if (numberOfTouches > 1) return fail(manager, 'moved', 'More than 1 finger');
      if (!touch) return;
      const { dx, dy } = delta.compute(touch.absoluteX, touch.absoluteY);
      if (!isMoving && isWandering({ dx, dy })) return;
      isMoving = true;
      delta.update(touch.absoluteX, touch.absoluteY);
      if (!move(dx, dy)) return fail(manager, 'moved', 'user cancelled');
      request(manager, 'activate');
    })
    .onEnd((_event, success) => {
      if (log && success) console.log('MOVE Success', infos.moved?.hitbox.name);
      if (success) infos.moved?.callbacks.current.end?.(callbackContext.current);
      infos.moved = undefined;
    });

  /** The finger that draws. A hand that is laid down beside it changes nothing. */
  const pen: { touchId?: number; start?: Point; isDown: boolean } = { isDown: false };

  const drawPan = Gesture.Pan()
    .minDistance(PAN_DISTANCE)
    .maxPointers(2)
    .runOnJS(true)
    .onTouchesDown(({ changedTouches: [touch] }) => {
      if (touch && pen.touchId === undefined) {
        pen.touchId = touch.id;
        pen.start = { x: touch.x, y: touch.y };
      }
      // Whatever comes of it, a browser has nothing to do with a touch of the canvas.
      touchClaims.claim();
    })
    .onStart((event) => {
      pen.isDown = true;
      // Where it was put down: by now it may be far from there.
      onStart(pen.start ?? event);
    })
    .onTouchesMove(({ changedTouches }) => {
      const touch = changedTouches.find(({ id }) => id === pen.touchId);
      if (pen.isDown && touch) onActive(touch);
    })
    .onEnd(onEnd)
    .onFinalize(() => {
      pen.isDown = false;
      pen.touchId = undefined;
    });

  return Gesture.Race(Gesture.Exclusive(selectTap, deselectTap), Gesture.Exclusive(movePan, drawPan));
}
