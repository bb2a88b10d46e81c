import type { BackButton, BackHandler } from './contract';

const registrations: { readonly handler: BackHandler }[] = [];

/** Answers whether somebody has used the press up. */
function press(): boolean {
  // The phone's own alerts keep the button to themselves. What lies behind one stays as it is.
  if (document.querySelector('dialog:modal')) return true;
  return registrations.toReversed().some(({ handler }) => handler() === true);
}

/** Where a browser draws the phone, Escape is its back button. */
function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.isComposing || event.repeat) return;
  if (press()) event.preventDefault();
}

/**
 * So is the browser's own "back", which goes from one entry of the page's history to the one before. There are always
 * some to spare, each of which knows how many come before it.
 */
type Entry = { readonly spare: number } | null;
/** As many as anybody goes back in a row, from the history of a record to the list of conversations and out. */
const SPARE_ENTRIES = 12;
let spare = 0;
let isLeaving = false;

/** A browser skips entries that a page adds by itself, so they are added as somebody touches it. */
function addEntries(event: Event): void {
  if (event instanceof KeyboardEvent && event.key === 'Escape') return;
  while (spare < SPARE_ENTRIES) {
    spare += 1;
    history.pushState({ spare } satisfies Entry, '');
  }
}

function onPopState({ state }: PopStateEvent): void {
  const isBack = ((state as Entry)?.spare ?? 0) < spare;
  spare = (state as Entry)?.spare ?? 0;
  if (isLeaving) {
    isLeaving = false;
    history.back();
  } else if (isBack && !press()) {
    // As on a phone the app is left then: by way of the first entry, from where every browser finds the way out.
    isLeaving = spare > 0;
    history.go(-Math.max(spare, 1));
  }
}

if (typeof window !== 'undefined') {
  spare = (history.state as Entry)?.spare ?? 0;
  // On its way down: text fields keep key presses from coming back up.
  window.addEventListener('keydown', onKeyDown, { capture: true });
  for (const touch of ['pointerup', 'keydown']) window.addEventListener(touch, addEntries, { capture: true });
  window.addEventListener('popstate', onPopState);
}

export const backButton: BackButton = {
  subscribe(handler) {
    const registration = { handler };
    registrations.push(registration);
    return () => void registrations.splice(registrations.indexOf(registration), 1);
  },
};
