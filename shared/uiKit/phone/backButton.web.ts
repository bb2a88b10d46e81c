import type { BackButton, BackHandler } from './contract';

const registrations: { readonly handler: BackHandler }[] = [];

/** Where a browser draws the phone, Escape is its back button. */
function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.isComposing || event.repeat) return;
  // The phone's own alerts keep the button to themselves. What lies behind one stays as it is.
  if (document.querySelector('dialog:modal')) return;
  if (registrations.toReversed().some(({ handler }) => handler() === true)) event.preventDefault();
}
// On its way down: text fields keep key presses from coming back up.
if (typeof window !== 'undefined') window.addEventListener('keydown', onKeyDown, { capture: true });

export const backButton: BackButton = {
  subscribe(handler) {
    const registration = { handler };
    registrations.push(registration);
    return () => void registrations.splice(registrations.indexOf(registration), 1);
  },
};
