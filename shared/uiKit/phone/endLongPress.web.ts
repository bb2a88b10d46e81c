/**
 * Browsers press whatever lies under a finger as it leaves. After a long press that would be the sheet which it has
 * opened, and the sheet would go again.
 */
export function endLongPress(): void {
  const release = (event: Event) => {
    event.preventDefault();
    window.removeEventListener('touchend', release, { capture: true });
    window.removeEventListener('touchcancel', release, { capture: true });
  };
  window.addEventListener('touchend', release, { capture: true, passive: false });
  window.addEventListener('touchcancel', release, { capture: true });
}
