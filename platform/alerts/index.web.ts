import { identity } from '../identity';
import { alertStyle } from './alertStyle';
import type { Alert, AlertButton, Alerts } from './contract';

export type * from './contract';

function createElement<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  properties: Partial<HTMLElementTagNameMap[Name]>,
  ...children: HTMLElement[]
): HTMLElementTagNameMap[Name] {
  const element = Object.assign(document.createElement(name), properties);
  element.append(...children);
  return element;
}

/** React Native's own alert does nothing in a browser. */
function show({ title, message = '', buttons, isPersonal = false }: Alert): () => void {
  let stopWatching = () => {};
  const close = () => {
    dialog.close();
    dialog.remove();
    stopWatching();
  };
  const createButton = ({ text, style = 'default', onPress }: AlertButton) => {
    const press = () => {
      close();
      onPress?.();
    };
    return createElement('button', { type: 'button', className: style, textContent: text, onclick: press });
  };
  const dialog = createElement(
    'dialog',
    { className: 'alert', role: 'alertdialog', ariaLabel: title, ariaDescription: message },
    createElement('style', { textContent: alertStyle }),
    createElement('h2', { textContent: title }),
    createElement('p', { textContent: message }),
    createElement('footer', {}, ...buttons.map(createButton)),
  );
  // Browsers insist on closing a dialog when Escape or the back button is pressed twice.
  dialog.addEventListener('cancel', (event) => event.preventDefault());
  dialog.addEventListener('close', () => {
    if (dialog.isConnected) dialog.showModal();
  });
  document.body.append(dialog);
  dialog.showModal();
  if (!isPersonal) return close;
  const userId = identity.currentIdentity()?.uid;
  stopWatching = identity.onIdentityChange((user) => {
    if (user?.uid !== userId) close();
  });
  return close;
}

export const alerts: Alerts = { show };
