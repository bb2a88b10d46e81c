const swallow = (event: Event) => event.stopPropagation();
const passOn = () => setTimeout(() => window.removeEventListener('click', swallow, { capture: true }));

let isMouseDown = false;
if (typeof window !== 'undefined') {
  const note = ({ type, pointerType }: PointerEvent) => {
    isMouseDown = type === 'pointerdown' && pointerType === 'mouse';
  };
  for (const event of ['pointerdown', 'pointerup'] as const) window.addEventListener(event, note, { capture: true });
}

/** A mouse let go over the element on which it went down counts as a click, however far it has dragged it. */
export function preventPressAfterDrag(): void {
  // Told of the drag only now, it may be over already: the next click is meant.
  if (!isMouseDown) return;
  window.addEventListener('click', swallow, { capture: true });
  window.addEventListener('pointerup', passOn, { once: true });
}
