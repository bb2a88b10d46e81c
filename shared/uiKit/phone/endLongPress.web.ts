/**
 * Browsers press whatever lies under a finger as it leaves. After a long press that would be the sheet which it has
 * opened, and the sheet would go again. A mouse does no such thing: it only must not leave this for the next finger.
 */
export function endLongPress(): void {
  const ends = ['touchend', 'touchcancel', 'mouseup'] as const;
  const release = (event: Event) => {
    event.preventDefault();
    for (const end of ends) window.removeEventListener(end, release, { capture: true });
  };
  for (const end of ends) window.addEventListener(end, release, { capture: true, passive: false });
}
