import type { TouchClaims } from './contract';

let pressedWith: string | undefined;
let isClaimed = false;

// The browser takes a quick drag for a fling, also where it may not scroll, and then ignores the next tap: that one
// only seems to stop the fling. It doesn't when the very first move is refused to it.
const keepFromBrowser = (event: Event) => {
  if (isClaimed && event.cancelable) event.preventDefault();
};

// A mouse let go over the element on which it went down counts as a click, however far it has dragged it.
const keepFromPressing = (event: Event) => event.stopPropagation();

const letPress = () => window.removeEventListener('click', keepFromPressing, { capture: true });

function onPointer({ type, pointerType }: PointerEvent): void {
  const isDown = type === 'pointerdown';
  pressedWith = isDown ? pointerType : undefined;
  isClaimed = false;
  // The click comes right after the mouse was let go. A timer set when it went down could run after the claim.
  if (isDown) letPress();
  else setTimeout(letPress);
}
if (typeof window !== 'undefined') {
  for (const event of ['pointerdown', 'pointerup', 'pointercancel'] as const) {
    window.addEventListener(event, onPointer, { capture: true });
  }
}

export const touchClaims: TouchClaims = {
  area(view) {
    const element = view as unknown as HTMLElement | null;
    element?.addEventListener('touchmove', keepFromBrowser, { passive: false });
  },
  claim() {
    // Told of the drag only now, it may be over already: the next press is meant.
    isClaimed = pressedWith !== undefined;
    if (pressedWith === 'mouse') window.addEventListener('click', keepFromPressing, { capture: true });
  },
};
