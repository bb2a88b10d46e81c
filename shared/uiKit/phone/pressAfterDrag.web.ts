const swallow = (event: Event) => event.stopPropagation();

/** A mouse let go over the element on which it went down counts as a click, however far it has dragged it. */
export function preventPressAfterDrag(): void {
  window.addEventListener('click', swallow, { capture: true });
  const stop = () => setTimeout(() => window.removeEventListener('click', swallow, { capture: true }));
  for (const end of ['pointerup', 'pointercancel']) window.addEventListener(end, stop, { once: true });
}
